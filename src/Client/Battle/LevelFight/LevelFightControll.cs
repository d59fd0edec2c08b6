using System.Collections;
using Engine.Routines;
using Engine.Scene;
using Engine.Sequencing;

/// <summary>
/// The lobby's endless fight: the player's heroes and a level's monsters take turns at random skills, for show alone. This file has
/// the loop of turns and waves; the others bring the warriors on, and make up one turn.
/// </summary>
public sealed partial class LevelFightControll : Component
{
    /// <summary>The event that has it compare its heroes with the player's main formation.</summary>
    public const string LineUpChanged = EventNames.LevelFightRefreshPlayerLineUp;

    private const float PauseSeconds = 2.5f;

    /// <summary>The whole field.</summary>
    public SceneObject? middle;

    /// <summary>The six places of each side, in the space of <see cref="containerWarriors"/>.</summary>
    public SceneObject?[] leftHolders = [], rightHolders = [];
    public Transform? containerWarriors;
    public SceneObject? centerOfEnemy, centerOfMiddle, centerOfMine;

    /// <summary>An anchor that is moved to wherever a skill needs one.</summary>
    public SceneObject? dnymicMiddleObj;

    /// <summary>The layers for effects above and below all warriors.</summary>
    public SceneObject? allHeroUpParent, allHeroDownParent;
    public BattleRecordPlayerDamageTextManager? damageTextmanager;
    public BattleLevelRewardManager? levelRewardManager;
    public SceneObject? warriorTemplate;

    /// <summary>While it is off nothing is loaded and no turn begins; what is on the field stays.</summary>
    public bool EnableMainlobbyFight = true;

    private readonly BattleTimelineBuilder _timeline = new();
    private readonly Comparison<BattleRecordPlayerWarrior> _sortFuncCache;
    private bool currentIsPlayerAttack = true;
    private RoutineHandle? waitCompleteCortinue, startFightCortinue;

    public LevelFightControll() =>
        _sortFuncCache = (a, b) => WarriorStack.HeightOf(b, containerWarriors!).CompareTo(WarriorStack.HeightOf(a, containerWarriors!));

    public Sequence? _fSequence
    {
        get => _timeline._fSequence;
        set => _timeline._fSequence = value;
    }

    public SceneObject? timelineSceneObject
    {
        get => _timeline.timelineSceneObject;
        set => _timeline.timelineSceneObject = value;
    }

    public bool IsFreeze { get; private set; }

    /// <summary>When it is set, a turn is also scheduled after it.</summary>
    public Action? OnPlayerWarriorLoadComplete { get; set; }

    /// <summary>Called whenever a turn begins to play.</summary>
    public Action? OnStartFight { get; set; }

    private static float NormalSpeed => BattleDataSystemUtils.BattleX1Speed;

    private bool IsResting => IsFreeze || !EnableMainlobbyFight;

    private bool IsWaveDown => !levelNpcWarriors.Exists(IsStanding);

    private float Speed => IsFreeze ? 0 : NormalSpeed;

    public override void Created()
    {
        _timeline.StartNewTimeline(Transform, "LevelFight");
        _timeline.SetCompleteHandler(OnTimelinePlayComplete);
        LevelFightBattleRecordPlayerTimelineContext.SetTimelineScale(NormalSpeed);
        if (damageTextmanager != null)
        {
            damageTextmanager.Init();
            damageTextmanager.InitDamageTexts();
        }
    }

    public override void Enabled() => EventCenter.AddListener(LineUpChanged, OnLineUpChanged);

    public override void EachFrame()
    {
        if (IsResting || containerWarriors == null)
            return;

        totalWarriorCaches.RemoveAll(static warrior => warrior == null);
        totalWarriorCaches.Sort(_sortFuncCache);
        WarriorStack.Arrange(totalWarriorCaches);
    }

    public override void Disabled() => EventCenter.RemoveListener(LineUpChanged, OnLineUpChanged);

    public override void Destroying()
    {
        RoutineHandle?[] routines = [playerLoadCortinue, npcLoadCortinue, _lineUpSync, waitCompleteCortinue, startFightCortinue];
        Array.ForEach(routines, RoutineProxy.Stop);
        _timeline.Dispose();
        currentSkillRunTimeItem.Dispose();
        currentPlayerLineUp?.Clear();
        OnPlayerWarriorLoadComplete = null;
        OnStartFight = null;
    }

    /// <summary>The next turn begins after a pause.</summary>
    public void ReadyToFight()
    {
        if (EnableMainlobbyFight)
            Restart(ref waitCompleteCortinue, PauseBeforeTurn());
    }

    /// <summary>Begins a turn in place of any other. The routine ends when that turn plays, or has come to nothing.</summary>
    public IEnumerator StartFight()
    {
        BeginTurn();
        yield return startFightCortinue;
    }

    /// <summary>Holds the fight still, or lets it go on from there.</summary>
    public void ControlFighters(bool isFreeze)
    {
        if (!EnableMainlobbyFight || isFreeze == IsFreeze)
            return;

        IsFreeze = isFreeze;

        // A pause between turns begins anew after the freeze.
        waitCompleteCortinue?.Stop();
        _timeline.SetTimeScale(Speed);
        foreach (BattleRecordPlayerWarrior warrior in Existing(totalWarriorCaches))
        {
            warrior.ChangeAniState(isFreeze);
            warrior.HoldMove(isFreeze);
        }
        KeepFighting();
    }

    /// <summary>Both sides enter anew, with a full wave of monsters.</summary>
    public void RefreshPlayersAndNpcs()
    {
        if (!EnableMainlobbyFight)
            return;

        AbandonTurn();
        foreach (BattleRecordPlayerWarrior hero in Existing(levelPlayerWarriorsCache))
            EnterAgain(hero);
        RefreshNpcCache();
        ReadyToFight();
    }

    public void ActiveMiddleObj(bool isActive)
    {
        if (middle != null)
            middle.Active = isActive;
        ClearDamageTexts();
    }

    /// <summary>On the host that outlives scenes, as the lobby may: a routine that died unseen would end the fight for good.</summary>
    private static void Restart(ref RoutineHandle? handle, IEnumerator routine)
    {
        handle?.Stop();
        handle = RoutineProxy.StartWithoutStop(routine);
    }

    private static bool IsRunning(RoutineHandle? routine) => routine is { IsDone: false };

    private IEnumerator PauseBeforeTurn()
    {
        yield return Yielders.GetWaitForSeconds(PauseSeconds);
        BeginTurn();
    }

    private void BeginTurn()
    {
        if (IsResting)
            return;

        AbandonTurn();
        Restart(ref startFightCortinue, TakeTurn());
    }

    /// <summary>Ends the turn that is awaited, prepared or playing, and sends everybody to their places.</summary>
    private void AbandonTurn()
    {
        waitCompleteCortinue?.Stop();
        startFightCortinue?.Stop();
        _timeline.Empty();
        foreach (BattleRecordPlayerWarrior warrior in Existing(totalWarriorCaches))
            warrior.ResetPos();
    }

    /// <summary>Schedules a turn unless one is under way.</summary>
    private void KeepFighting()
    {
        bool isUnderWay = _fSequence is { IsPlaying: true } || IsRunning(startFightCortinue) || IsRunning(waitCompleteCortinue);
        if (!IsResting && !isUnderWay)
            ReadyToFight();
    }

    private void OnTimelinePlayComplete()
    {
        if (IsResting)
            return;

        bool wasPlayerTurn = currentIsPlayerAttack;
        currentIsPlayerAttack = !wasPlayerTurn;
        if (wasPlayerTurn && IsWaveDown)
        {
            ClearDamageTexts();
            RefreshNpcCache();
            ReadyToFight();
        }
        else
        {
            BeginTurn();
        }
    }

    /// <summary>A turn that has nothing to show goes to the other side. Without two sides the fight waits for the missing one.</summary>
    private void PassTurn()
    {
        if (IsResting || levelPlayerWarriorsCache.Count == 0 || levelNpcWarriorsCache.Count == 0)
            return;

        currentIsPlayerAttack = !currentIsPlayerAttack;
        if (IsWaveDown)
            RefreshNpcCache();
        ReadyToFight();
    }

    private void RefreshNpcCache()
    {
        levelNpcWarriors.Clear();
        foreach (BattleRecordPlayerWarrior monster in Existing(levelNpcWarriorsCache).Where(HasEntered))
        {
            levelNpcWarriors.Add(monster);
            monster.ResetPos();
            monster.OnShowStageEffect();
            monster.RespawnUsedByLevelFight();
            EnterAgain(monster);
        }
    }

    private void EnterAgain(BattleRecordPlayerWarrior warrior)
    {
        // A frozen model takes no animation.
        warrior.ChangeAniState(false);
        warrior.StartAni(RoleActionAniNames.APPEAR, false);
        warrior.ChangeAniState(IsFreeze);
        EventCenter.Invoke(BattleEvents.Entered, warrior);
    }

    private void ClearDamageTexts()
    {
        if (damageTextmanager != null)
            damageTextmanager.DisposeDamageText();
    }
}
