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

    private ParticleSystem[]? particles;
    private GameAssetRequest? m_assetRequest;
    private bool isLevelFight;

    private ParticleSystem[] Particles => particles ??= [.. Owner.GetAllBelow<ParticleSystem>()];

    public override void Enabled() => EventCenter.AddListener(BattleEvents.ScaleChanged, OnFreezeAnimation);

    public override void FirstFrame()
    {
        particles = null;
        if (Array.Exists(Particles, system => system.Loops))
        {
            Debug.LogError("Loop particle can't be auto Destory. Name: " + Name);
            IsEnabled = false;
        }
        Destroy(Owner, maxLifetime);
    }

    public override void EachFrame()
    {
        if (GameClock.Frame % FramesBetweenChecks == 0 && !Array.Exists(Particles, system => system != null && system.IsAlive))
            Destroy(Owner);
    }

    public override void Disabled() => EventCenter.RemoveListener(BattleEvents.ScaleChanged, OnFreezeAnimation);

    public override void Destroying()
    {
        m_assetRequest?.Unload();
        m_assetRequest = null;
    }

    /// <param name="assetRequest">One reference of it is the effect's from now on.</param>
    public void Init(GameAssetRequest? assetRequest, SceneObject? _assetTemplate, bool levelFight)
    {
        m_assetRequest = assetRequest;
        isLevelFight = levelFight;
        if (!levelFight)
            Array.ForEach(Particles, FollowBattleSpeed);
    }

    private static void FollowBattleSpeed(ParticleSystem system) => system.SimulationSpeed =
        BattleDataSystemUtils.GetBattleParticleSpeedByIndex(
            BattleDataSystemUtils.GetBattleSpeedIndex(BattleRecordPlayerTimelineContext.TimeScale));

    private void OnFreezeAnimation(object? arg)
    {
        if (arg is not float timeScale || isLevelFight)
            return;

        foreach (ParticleSystem system in Particles.Where(system => system != null))
        {
            if (timeScale > 0)
            {
                FollowBattleSpeed(system);
                system.Play();
            }
            else
            {
                system.Stop();
            }
        }
    }
}
