using System.Collections;
using Engine.Scene;
using glib;
using Pbdef;
using Protocol;

/// <summary>
/// Lays a battle record out as events on a timeline while that plays, a stretch ahead of the playhead. This file has the life cycle;
/// Steps walks the record, Link turns a package into events, Hp shares the damage out, and TimePoints places the side effects.
/// </summary>
/// <remarks>Run <see cref="PopulateTimeline"/>, and start to play once <see cref="SubsectionPopulateComplete"/> is set.</remarks>
public sealed partial class BattleRecordPlayerTimelinePopulator(bool listenRoundChange)
{
    /// <summary>A skill begins so many frames before the one before it has ended.</summary>
    private const int SkillOverlap = 5;

    private int MAX_BEYOND_FRAME = 720;
    private bool _listenRoundChange = listenRoundChange;
    private Transform? _rootObject;
    private NormalBattleRecordData? _recordData;
    private BattleTimelineBuilder? _timelineBuilder;
    private uint _approximatelyMaxFrame;
    private bool _subsectionPopulateComplete;
    private bool _disposed;

    // The frame pointer: where the next thing is placed.
    private int _currentStartAt;
    private int _lastTriggerFrame;

    // Every routine notes this and compares it after each wait, so that one of an earlier record places nothing in a later one.
    private int _run;

    /// <summary>Whether enough is placed to play: the populator waits for the playhead, or has ended.</summary>
    public bool SubsectionPopulateComplete => _subsectionPopulateComplete;

    /// <summary>Whether the whole record is placed.</summary>
    public bool PopularEnd { get; private set; }

    /// <summary>The last step that is wholly placed; -1 when none is.</summary>
    public int lastStepIndex { get; private set; } = -1;

    /// <summary>The frames of all packages placed so far.</summary>
    public int currentTotalBattleRecordLength { get; private set; }

    /// <summary>The frames of the package placed last.</summary>
    public int currentSkillLength { get; private set; }

    public void SetRootObject(Transform? root) => _rootObject = root;

    public void SetMaxBeyondFrame(int frames) => MAX_BEYOND_FRAME = frames;

    public void SetListenRoundChange(bool listen) => _listenRoundChange = listen;

    /// <summary>Places a copy of the record; the caller's stays as it is. A long record ends only while it is being played.</summary>
    /// <param name="beforePopulateLine">Called when the timeline exists: from then on its speed and handler can be set.</param>
    /// <param name="targetRound">Has no effect.</param>
    public IEnumerator PopulateTimeline(
        NormalBattleRecordData? record, Action? beforePopulateLine = null, int targetRound = 0, Action? onPopularComplete = null)
    {
        _run++;
        int run = _run;
        _recordData = record is null ? null : NormalBattleRecordData.Parser.ParseFrom(record.ToByteArray());
        currentRound = 0;
        _subsectionPopulateComplete = false;
        PopularEnd = false;
        yield return PrepareTimeline(_recordData);
        if (run != _run)
            yield break;

        _disposed = false;
        _currentStartAt = 0;
        _lastTriggerFrame = 0;
        _timelineBuilder?.SetGrowing(true);
        _timelineBuilder?.SetMaxFrameCount(0);
        try
        {
            beforePopulateLine?.Invoke();
            if (!IsStopped(run))
                yield return ParseRecordData(targetRound);
        }
        finally
        {
            // Also after a failure, so that the battle plays as far as it was placed, and ends.
            if (!IsStopped(run))
                EndPopulation();
        }

        if (!IsStopped(run))
            onPopularComplete?.Invoke();
    }

    /// <summary>Makes an empty timeline of the estimated length.</summary>
    public IEnumerator PrepareTimeline(NormalBattleRecordData? record)
    {
        int run = _run;
        yield return SkillMetaConfHolder.Instance.Initialize();
        if (run != _run)
            yield break;

        _timelineBuilder ??= new BattleTimelineBuilder();
        _timelineBuilder.StartNewTimeline(_rootObject, "Fight");
        _timelineBuilder.SetCurrentFrameBase(0);
        _approximatelyMaxFrame = BattleRecordPreParser.PreParse(record, null);
        _timelineBuilder.SetMaxFrameCount((int)_approximatelyMaxFrame);
    }

    public void Play() => _timelineBuilder?.Play();

    public void PlayStart() => _timelineBuilder?.PlayStart();

    public void Stop() => _timelineBuilder?.Stop();

    public void SetTimeScale(float timeScale) => _timelineBuilder?.SetTimeScale(timeScale);

    public void SetCompleteHandler(Action? onComplete) => _timelineBuilder?.SetCompleteHandler(onComplete);

    /// <summary>
    /// Skips to the end: no further event runs, and the warriors take the HP that is booked for them. What was not placed yet is
    /// booked without waiting for the playhead, and shown before the battle is reported complete.
    /// </summary>
    public void PlayLastFrame()
    {
        ShowBookedHp();
        _timelineBuilder?.PlayLastFrame();
    }

    public void ReSetDisposed() => _disposed = false;

    /// <summary>Ends this record and releases its timeline and packages. The next one can be populated afterwards.</summary>
    public void DisposeContinueBattleRecord()
    {
        _run++;
        _disposed = true;
        _listenRoundChange = false;
        _subsectionPopulateComplete = false;
        PopularEnd = false;
        lastStepIndex = -1;
        currentSkillLength = 0;
        currentRound = 0;
        _currentStartAt = 0;
        _approximatelyMaxFrame = 0;
        targetBattleStateDict.Clear();
        areadySettleHp.Clear();
        _unbookedEffects.Clear();
        countAttackInstantActions.Clear();
        aidWarriorProperty.Reset();
        addedSoulWarriors = null;

        BattleRecordPopulatorHelper.Clear();
        BattleSkillManager.Instance.DisposeAll();
        _timelineBuilder?.Dispose();
        _timelineBuilder = null;
    }

    public void Dispose()
    {
        DisposeContinueBattleRecord();
        BattleDataSystemUtils.soulNormalMaterial = null;
        BattleDataSystemUtils.freezeNormalMaterial = null;
        _rootObject = null;
        _recordData = null;
    }

    /// <summary>Every event is placed through this.</summary>
    public void AddTimelineBuilderType(Type eventType, ParamDataBusFull param, int fromFrame, int toFrame)
    {
        if (_disposed || _timelineBuilder is null)
            return;

        _timelineBuilder.AddAction(eventType, param, fromFrame, toFrame);
        _lastTriggerFrame = Math.Max(_lastTriggerFrame, fromFrame);
    }

    private static void LetWarriorsMove() => BattleRecordPlayerTimelineContext.WarriorManager?.IsActive = true;

    private bool IsStopped(int run) => _disposed || run != _run;

    /// <summary>The two frames count from the pointer.</summary>
    private void Place(EventOrder order, int from, int to) => PlaceAt(_currentStartAt, order, from, to);

    private void PlaceAt(int startAt, EventOrder order, int from, int to) => AddTimelineBuilderType(
        order.EventType, order.Parameters, ExpandTimePointMacro(startAt, from), ExpandTimePointMacro(startAt, to));

    /// <summary>The frame of the timeline at which an action of a package begins.</summary>
    private int ExpandTimePointMacro(int startAt, TimelineActionDef definition) => startAt + definition.StartFrame;

    private int ExpandTimePointMacro(int startAt, int frame) => startAt + frame;

    private void Advance(int frames)
    {
        BookEffectsUpTo(int.MaxValue);
        _currentStartAt += frames;

        // What is still to come lies behind this frame. The playhead must not run past it, or all that would play at once.
        _timelineBuilder?.SetMaxFrameCount(_currentStartAt);
    }

    /// <summary>Moves past a skill, and waits while that is too far ahead of the playhead.</summary>
    private IEnumerator IncreaseStartPointer(int delta)
    {
        int run = _run;
        if (_disposed || _timelineBuilder is not { } builder)
            yield break;

        Advance(delta - SkillOverlap);
        while (!builder.IsSkipped && _currentStartAt - builder.GetCurrentFrame() > MAX_BEYOND_FRAME)
        {
            _subsectionPopulateComplete = true;
            LetWarriorsMove();
            yield return BattleDataSystemUtils.GetDelayInitSkillWaiter();
            if (IsStopped(run))
                yield break;
        }
        _subsectionPopulateComplete = false;
    }

    private void EndPopulation()
    {
        _subsectionPopulateComplete = true;
        PopularEnd = true;
        LetWarriorsMove();
        if (_timelineBuilder is not { } builder)
            return;

        // The end of the last step lies past the pointer. A stray action of a package may lie much further.
        builder.SetMaxFrameCount(Math.Clamp(_lastTriggerFrame + 1, _currentStartAt, _currentStartAt + StepEndFrames));
        builder.SetGrowing(false);
        if (builder.IsSkipped)
            ShowBookedHp();
    }
}
