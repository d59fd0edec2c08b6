using Engine.Skeletons;

/// <summary>The effect of a buff. It comes with the animation "1", lasts with "2", and goes with "3"; any of them may be missing.</summary>
public sealed class BuffSpineProperty : SpineProperty
{
    public SkeletonGraphic? mainSpine;

    /// <summary>Which of the three it has.</summary>
    public string[]? buffAnimations;

    private GameAssetRequest? m_assetRequest;

    private bool CanDraw => mainSpine != null && mainSpine.Material is { MainTexture: not null };

    public override void Destroying()
    {
        ObjectUtils.DisposeSpineAssets(m_assetRequest, mainSpine);
        m_assetRequest = null;
    }

    public override void Discarded() => Destroying();

    /// <param name="assetRequest">One reference of it is the effect's from now on.</param>
    public void Init(uint gameIndex, GameAssetRequest? assetRequest)
    {
        m_assetRequest = assetRequest;
        if (!CanDraw)
        {
            Destroy(Owner);
            return;
        }

        mainSpine!.StartLoops = false;
        mainSpine.FlipX = gameIndex == Formation.FoeSide;
        mainSpine.TimeScale = BattleRecordPlayerTimelineContext.TimeScale;
        mainSpine.Initialize(overwrite: true);
        mainSpine.Player?.Completed += OnAnimationComplete;
    }

    public override void ControllSkeletonScale(float timeScale)
    {
        base.ControllSkeletonScale(timeScale);
        mainSpine?.TimeScale = timeScale;
    }

    /// <param name="targetName">"1" to come, "3" to go.</param>
    public void PlaySpineBuffAnimation(string? targetName)
    {
        if (!CanDraw)
            Destroy(Owner);
        else if (targetName == BattleDataSystemUtils.BuffAppearAniName)
            Appear();
        else if (targetName == BattleDataSystemUtils.BuffDisappearAniName)
            Disappear();
    }

    private void Appear()
    {
        bool comes = Play(BattleDataSystemUtils.BuffAppearAniName, isLoop: false);
        bool lasts = Has(BattleDataSystemUtils.BuffContinueAniName);
        if (comes && lasts)
            mainSpine!.Player?.Queue(0, BattleDataSystemUtils.BuffContinueAniName, loop: true);
        if (comes || Play(BattleDataSystemUtils.BuffContinueAniName, isLoop: true))
            return;
        Debug.LogError("buff特效有问题：" + Name);
        Destroy(Owner);
    }

    // A hidden effect would never get to the end of its animation.
    private void Disappear()
    {
        if (!Owner.ActiveInScene || !Play(BattleDataSystemUtils.BuffDisappearAniName, isLoop: false))
            Destroy(Owner);
    }

    private bool Has(string aniName) => buffAnimations?.Contains(aniName) == true;

    private bool Play(string aniName, bool isLoop)
    {
        if (!Has(aniName))
            return false;
        mainSpine!.Player?.Set(0, aniName, isLoop);
        return true;
    }

    private void OnAnimationComplete(TrackEntry entry)
    {
        if (entry.AnimationName == BattleDataSystemUtils.BuffDisappearAniName)
            Destroy(Owner);
    }
}
