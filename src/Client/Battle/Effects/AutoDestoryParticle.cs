using Engine.Particles;
using Engine.Scene;
using Engine.Time;

/// <summary>
/// A particle effect that follows the battle's speed, removes itself once its last particle is gone, and releases its template.
/// </summary>
public sealed class AutoDestoryParticle : Component
{
    private const int FramesBetweenChecks = 9;

    /// <summary>Seconds after which it goes in any case.</summary>
    public float maxLifetime = 60;

    private readonly List<ParticleSystem> particles = [];
    private readonly Action<object?> _onScaleChanged;
    private GameAssetRequest? m_assetRequest;
    private bool isLevelFight;

    public AutoDestoryParticle() => _onScaleChanged = OnFreezeAnimation;

    public override void Enabled()
    {
        Owner.GetAllBelow(particles);
        EventCenter.AddListener(BattleEvents.ScaleChanged, _onScaleChanged);

        // The pause may have ended while the effect was hidden.
        if (particles.Exists(system => system.SimulationSpeed == 0))
            OnFreezeAnimation(BattleRecordPlayerTimelineContext.TimeScale);
    }

    public override void FirstFrame()
    {
        Owner.GetAllBelow(particles);
        if (particles.Exists(system => system.Loops))
        {
            Debug.LogError("Loop particle can't be auto Destory. Name: " + Name);
            IsEnabled = false;
        }
        Destroy(Owner, maxLifetime);
    }

    public override void EachFrame()
    {
        if (GameClock.Frame % FramesBetweenChecks == 0 && !particles.Exists(system => system != null && system.IsAlive))
            Destroy(Owner);
    }

    public override void Disabled() => EventCenter.RemoveListener(BattleEvents.ScaleChanged, _onScaleChanged);

    public override void Destroying()
    {
        m_assetRequest?.Unload();
        m_assetRequest = null;
    }

    /// <summary>An effect on a hidden warrior is never active, but holds its template all the same.</summary>
    public override void Discarded() => Destroying();

    /// <param name="assetRequest">One reference of it is the effect's from now on.</param>
    public void Init(GameAssetRequest? assetRequest, SceneObject? _assetTemplate, bool levelFight)
    {
        m_assetRequest = assetRequest;
        isLevelFight = levelFight;
        Owner.GetAllBelow(particles);
        if (!levelFight)
            particles.ForEach(FollowBattleSpeed);
    }

    private static void FollowBattleSpeed(ParticleSystem system) => system.SimulationSpeed =
        BattleDataSystemUtils.GetBattleParticleSpeedByIndex(
            BattleDataSystemUtils.GetBattleSpeedIndex(BattleRecordPlayerTimelineContext.TimeScale));

    private void OnFreezeAnimation(object? arg)
    {
        if (arg is not float timeScale || isLevelFight)
            return;

        foreach (ParticleSystem system in particles.Where(system => system != null))
        {
            if (timeScale > 0)
                FollowBattleSpeed(system);
            else
                system.SimulationSpeed = 0;
        }
    }
}
