using Engine;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Tweening;
using Engine.UI;
using glib;
using Pbdef;
using Protocol;

/// <summary>
/// One hero or monster on a battlefield: a model with a side and a place. Its other files hold its HP and life, its moves, its
/// buffs with the states they bring, and its shield.
/// </summary>
public partial class BattleRecordPlayerWarrior : RoleWarrior
{
    /// <summary>The HP bars of side 1 and of the others, the shield's bar, and the marker of one step as a soul.</summary>
    public SceneObject? greendBloodTemplate, redBloodTemplate, shieldBloodTemplate, soulStateTemplate;
    public BattleRecordPlayerWarriorModeAnimationManager? _modeAnimationManager;
    public BattleRecordPlayerWarriorBuffManager? _buffManager;

    /// <summary>Holds all of the warrior; moves are measured in its space.</summary>
    public CanvasGroup? _containerRoleCanvas;
    public SceneObject? containerSoulStateRoot;
    public Transform? _hpContent;

    /// <summary>Shows HP and buffs in figures to a player whose preference "showhp" is 1.</summary>
    public SceneObject? _editorTestTemplate;

    /// <summary>Its losses fill the guild boss's bar.</summary>
    public bool IsGuildBoss;

    private uint _gamerIndex = Formation.OwnSide;
    private uint _gamerPos;
    private NormalBattleGamerFormationWarrior? _warriorRecord;
    private Text? _testHpText, _testTextName;
    private bool Destroyed;

    /// <summary>Where its next number appears. One who has stepped in for another shares that one's place, and so its column.</summary>
    public Transform? ShowHpContent => _aided != null ? _aided._hpContent : _hpContent;

    /// <summary>The parent in whose space <see cref="RoleWarrior.GetWarriorOriginalPos"/> is meant.</summary>
    public Transform? OriginalParent { get; private set; }

    private BattleRecordPlayerWarriorModeAnimationManager? Floating => _modeAnimationManager.OrNull();

    private Transform MoveSpace => _containerRoleCanvas != null ? _containerRoleCanvas.Transform : Transform;

    public override void Destroying()
    {
        base.Destroying();
        Destroyed = true;
        RemoveShield(showShieldBloodChange: false);
        currentStayBuffs.Clear();
        currentActivedStates.Clear();
        _soulMaterial.Release();
        _freezeMaterial.Release();
    }

    public override void Init(SceneObject? placeHolder, uint gamerIndex, uint gamerPos, NormalBattleGamerFormationWarrior? warriorRecord)
    {
        base.Init(placeHolder, gamerIndex, gamerPos, warriorRecord);
        CurrentWarriorIndex = gamerIndex;
        _gamerIndex = gamerIndex;
        _gamerPos = gamerPos;
        _warriorRecord = warriorRecord;
        OriginalParent = Transform.Parent;

        currentBlood = AddToBars(gamerIndex == Formation.OwnSide ? greendBloodTemplate : redBloodTemplate)?.Get<BattleRecordWarriorBlood>();
        _containerUIRoot?.Get<Canvas>()?.SortingLayer = BattleDataSystemUtils.BattleSortingLayer;
        Floating?.Get<Canvas>()?.SortingLayer = BattleDataSystemUtils.BattleSortingLayer;
        AddDebugOverlay();
        if (warriorRecord != null)
            SetInitHp(ToHp(warriorRecord.MaxHp), ToHp(warriorRecord.CurrentHp));

        _containerRoleCanvas?.Alpha = 0;
        CallLater(FadeIn, BattleDataSystemUtils.BattleShowRoleOnInitInvokeTime);
    }

    public override void OnSkeletonLoadComplete()
    {
        if (Destroyed)
            return;

        base.OnSkeletonLoadComplete();
        MoveToPoint(Floating, RolePoints.Center, Transform);
        Floating?.Transform.LocalPosition += BattleDataSystemUtils.BattleModeAnimationThanTopVelocity;
        MoveToPoint(_hpContent, RolePoints.Top, MoveSpace);
        MoveToPoint(containerSoulStateRoot?.Transform, RolePoints.Top, MoveSpace);

        // The battle has not waited for a slow load.
        if (isDied)
            PlayAnimation(RoleActionAniNames.DIE, loop: false);
    }

    public uint GetGamerIndex() => _gamerIndex;

    public uint GetGamerPos() => _gamerPos;

    public RepeatedField<HeroSkillUseItem>? GetAllSkillId() => HeroConfig?.SkillUseList;

    public override void SetTimeScale(float timeScale)
    {
        base.SetTimeScale(timeScale);
        HoldMove(timeScale == 0);
        foreach (BuffSpineProperty effect in LastingEffects())
            effect.ControllSkeletonScale(timeScale);
    }

    /// <summary>
    /// Plays an animation with its sound. In the full battle scene, a single one clears the warrior until <see cref="EndAni"/>.
    /// </summary>
    public void StartAni(string? aniName, bool isLoop)
    {
        if (IsDead)
            return;

        PlayAnimation(aniName, isLoop);
        PlayWarriorSound(SoundOf(aniName));
        if (isLoop || !BattleDataSystemUtils.IsBattleFight)
            return;

        if (aniName is not (RoleActionAniNames.HIT or RoleActionAniNames.STUN) && SkeletonGraphic != null && !IsFreeze)
            SetContainerUIActiveOnlyActive(false);
        ActiveSoulState(false);
        ActiveStayBuffs(false);
    }

    public void EndAni(string? aniName)
    {
        if (IsDead)
            return;

        BackIdleOrFadeOut(aniName);
        if (!BattleDataSystemUtils.IsBattleFight)
            return;

        SetContainerUIActiveOnlyActive(true);
        ActiveSoulState(true);
        ActiveStayBuffs(true);
    }

    public override void OnAnimationComplete(TrackEntry? entry)
    {
        if (!IsDead)
            base.OnAnimationComplete(entry);
    }

    public void PlayAttackModeAnimation(NormalBattleStepAttackMode attackMode, int attackValue) =>
        Floating?.PlayAttackModeAnimation(this, attackMode, attackValue);

    public void PlayDefendModeAnimation(NormalBattleStepDefendMode defendMode)
    {
        if (defendMode != NormalBattleStepDefendMode.NbsdefendModeMiss)
            return;
        Floating?.PlayDefendModeAnimation(this, defendMode);
        MissMove(_gamerIndex == Formation.OwnSide);
        EventCenter.Invoke(BattleEvents.Dodged, this);
    }

    public void PlayTribeRestrainAnimation() => Floating?.PlayTribeRestrainAnimation();

    public void PlaySkillName(uint skillId) => PlayTextEffect(SkillConfigManager.Instance.GetSkillName(skillId));

    public void PlayTextEffect(string? msg) => Floating?.PlayOnlyTextEffect(msg?.Trim());

    private static WarriorSoundType SoundOf(string? aniName) => aniName switch
    {
        RoleActionAniNames.ATTACK => WarriorSoundType.ATTACK,
        RoleActionAniNames.SKILL_1 => WarriorSoundType.SKILL1,
        RoleActionAniNames.SKILL_2 => WarriorSoundType.SKILL2,
        RoleActionAniNames.DIE => WarriorSoundType.DEATH,
        _ => WarriorSoundType.None,
    };

    private void FadeIn() => _containerRoleCanvas?.TweenAlpha(1, BattleDataSystemUtils.ContainerRoleCanvasFadeInTime);

    private SceneObject? AddToBars(SceneObject? template) => template != null && _containerUIRoot != null
        ? ObjectUtils.InstantiateObjectAndSetToRaw(template, _containerUIRoot.Transform)
        : null;

    private void AddDebugOverlay()
    {
        if (_editorTestTemplate == null || UserPrefs.GetInt("showhp") != 1 || AddToBars(_editorTestTemplate) is not { } overlay)
            return;
        _testHpText = overlay.Transform.FindChild("hp")?.Get<Text>();
        _testTextName = overlay.Transform.FindChild("TextName")?.Get<Text>();
    }

    private void TellBuffWatchers() => G.S.DataSystem.InvokeActive(StringUtils.Format(
        BattleDataSystemUtils.WarriorBuffChange, BattleRecordPlayerWarriorManager.GetWarriorKey(_gamerIndex, _gamerPos)));
}
