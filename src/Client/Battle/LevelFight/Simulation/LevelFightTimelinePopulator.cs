using System.Collections;
using Engine.Routines;
using Engine.Scene;
using Pbdef;

/// <summary>
/// Makes up one fight of a level between the warriors of the level context, and plays it with the events of a recorded battle. Those
/// find their warriors through <see cref="BattleRecordPlayerTimelineContext"/>, so both contexts need the same manager.
/// </summary>
public sealed partial class LevelFightTimelinePopulator
{
    private readonly BattleTimelineBuilder _timelineBuilder = new();
    private readonly BattleRecordPlayerWarriorManager? _warriorManager = LevelFightBattleRecordPlayerTimelineContext.WarriorManager;
    private readonly LEVEL_CONF _currentCampginConf;
    private readonly Transform? _rootObject;
    private RoutineHandle? _population;
    private Action? _onComplete;
    private bool _isFrozen;
    private bool isDisposed;

    /// <summary>The fight begins by itself once its packages have loaded; with nobody on one side there is none.</summary>
    public LevelFightTimelinePopulator(Transform? root, LEVEL_CONF level, Action? onComplete)
    {
        _rootObject = root;
        _currentCampginConf = level;
        _onComplete = onComplete;
        leftWarriors = WarriorsOf(Formation.OwnSide);
        rightWarriors = WarriorsOf(Formation.FoeSide);
        if (leftWarriors.Count > 0 && rightWarriors.Count > 0)
            _population = RoutineProxy.Start(PopulateTimeline());
    }

    public IEnumerator PopulateTimeline()
    {
        if (CalcProperties() is not { } totalBattleProperties)
            yield break;

        _currentStartAt = 0;
        _timelineBuilder.Dispose();
        _timelineBuilder.StartNewTimeline(_rootObject, "");
        _timelineBuilder.SetCompleteHandler(_onComplete);
        yield return ParseRecordData(totalBattleProperties);
        if (isDisposed)
            yield break;

        if (BattleDataSystemUtils.IsBattleFight)
        {
            ControlFighters(true);
            yield break;
        }

        if (_warriorManager != null)
        {
            _warriorManager.IsActive = true;
            _warriorManager.SetTimeScale(BattleDataSystemUtils.BattleX1Speed);
        }
        ControlFighters(_isFrozen);
        _timelineBuilder.SetMaxFrameCount(_currentStartAt);
        _timelineBuilder.PlayStart();
    }

    public void SetCompleteHandler(Action? onComplete)
    {
        _onComplete = onComplete;
        _timelineBuilder.SetCompleteHandler(onComplete);
    }

    /// <summary>Holds the fight still, or lets it go on.</summary>
    public void ControlFighters(bool isFreeze)
    {
        if (isDisposed)
            return;

        _isFrozen = isFreeze;
        _timelineBuilder.SetTimeScale(isFreeze ? 0 : BattleDataSystemUtils.BattleX1Speed);
        if (_warriorManager == null)
            return;

        _warriorManager.FreezeSpines(isFreeze);
        _warriorManager.HoldMoves(isFreeze);
    }

    /// <summary>Ends the making of the fight; one that plays already goes on.</summary>
    public void StopAll() => RoutineProxy.Stop(_population);

    public void Dispose()
    {
        if (isDisposed)
            return;

        isDisposed = true;
        StopAll();
        _population = null;
        _timelineBuilder.Dispose();
        BattleSkillManager.Instance.DisposeAllLevelSkills();
        GameAssets.UnloadUnusedAssets();
    }
}
