using Engine.Scene;
using Engine.Skeletons;

/// <summary>A skeletal effect that plays once at the battle's speed, then removes itself and releases its template.</summary>
public sealed class AutoDeactiveSpineParticle : Component
{
    // This effect fills the screen, and says with an event when it does.
    private const string CoveringEffect = "20000001skill_2_1", CoveredEvent = "zhuanchang";

    /// <summary>Without one, the first below the object serves.</summary>
    public SkeletonGraphic? skeletonGraphic;

    private readonly Action<object?> _onScaleChanged;
    private GameAssetRequest? m_assetRequest;
    private bool isLevelFight;
    private bool isSoulState;

    public AutoDeactiveSpineParticle() => _onScaleChanged = OnFreezeAnimation;

    /// <summary>Gets this component when the animation has ended.</summary>
    public Action<object>? CallBack { get; set; }

    public override void Enabled()
    {
        EventCenter.AddListener(BattleEvents.ScaleChanged, _onScaleChanged);

        // The pause may have ended while the effect was hidden.
        if (skeletonGraphic != null && skeletonGraphic.IsFrozen)
            OnFreezeAnimation(BattleRecordPlayerTimelineContext.TimeScale);
    }

    public override void Disabled()
    {
        EventCenter.RemoveListener(BattleEvents.ScaleChanged, _onScaleChanged);
        isSoulState = false;
    }

    public override void Destroying()
    {
        ObjectUtils.DisposeSpineAssets(m_assetRequest, skeletonGraphic);
        m_assetRequest = null;
        CallBack = null;
    }

    /// <summary>An effect on a hidden warrior is never active, but holds its template all the same.</summary>
    public override void Discarded() => Destroying();

    /// <param name="assetRequest">One reference of it is the effect's from now on.</param>
    public void Init(GameAssetRequest? assetRequest, SceneObject? _assetTemplate, bool levelFight)
    {
        m_assetRequest = assetRequest;
        isLevelFight = levelFight;
    }

    /// <summary>The effect of a soul is as pale as its owner.</summary>
    public void SetSoulState(bool soul) => isSoulState = soul;

    /// <param name="index">1 plays it as drawn, anything else mirrored.</param>
    /// <param name="isLoop">Concerns the graphic's starting animation only.</param>
    public void Play(string? aniName, int index, bool isLoop)
    {
        if (string.IsNullOrEmpty(aniName) || FindGraphic() is not { } graphic)
            return;

        if (isSoulState && BattleDataSystemUtils.soulNormalMaterial != null)
            graphic.Material = graphic.CopyWithOwnTextures(BattleDataSystemUtils.soulNormalMaterial);
        graphic.FlipX = index != 1;
        graphic.StartLoops = isLoop;
        PlayOnce(graphic, aniName,
            isLevelFight ? LevelFightBattleRecordPlayerTimelineContext.TimeScale : BattleRecordPlayerTimelineContext.TimeScale);
        if (m_assetRequest?.asset?.Name == CoveringEffect)
            graphic.Player?.Event += OnSpineEvent;
    }

    public void PlayNoTimeScale(string? aniName)
    {
        if (!string.IsNullOrEmpty(aniName) && FindGraphic() is { } graphic)
            PlayOnce(graphic, aniName, 1);
    }

    public void FreezeSpineEffect(object? arg)
    {
        if (arg is float timeScale)
            FindGraphic()?.RunAt(timeScale);
    }

    private SkeletonGraphic? FindGraphic()
    {
        // On a hidden figure all of them are hidden.
        if (skeletonGraphic == null)
            skeletonGraphic = Owner.GetBelow<SkeletonGraphic>() ?? Owner.GetBelow<SkeletonGraphic>(inactive: true);
        return skeletonGraphic;
    }

    private void PlayOnce(SkeletonGraphic graphic, string aniName, float timeScale)
    {
        graphic.Initialize(overwrite: true);
        graphic.RunAt(timeScale);
        graphic.Player?.Set(0, aniName, loop: false);
        graphic.Player?.Completed += OnSpineAnimationComplete;
    }

    private void OnSpineAnimationComplete(TrackEntry entry)
    {
        skeletonGraphic?.Player?.ClearAll();

        // First, so that a failing callback cannot leave the effect standing; the object lasts until the frame ends.
        Destroy(Owner);
        CallBack?.Invoke(this);
    }

    private static void OnSpineEvent(TrackEntry entry, string name)
    {
        if (name == CoveredEvent)
            EventCenter.Invoke(BattleEvents.SceneCovered);
    }

    private void OnFreezeAnimation(object? arg)
    {
        if (arg is float timeScale)
            FindGraphic()?.RunAt(timeScale > 0 ? BattleRecordPlayerTimelineContext.TimeScale : 0);
    }
}
