using System.Collections;
using Engine.Scene;
using glib;
using Pbdef;
using Protocol;

/// <summary>
/// Lays a battle record out as events on a timeline while that plays, a stretch ahead of the playhead. This file has the life cycle;
/// Steps walks the record, Link turns a package into events, Hp shares the damage out, and TimePoints schedules the side effects.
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

    // The frame pointer: what comes next is scheduled from here on.
    private int _currentStartAt;
    private int _lastTriggerFrame;

    /// <summary>Changes when another record is populated or this one is given up, which ends the routines of this one.</summary>
    private int _run;

    /// <summary>Whether there is enough to play: the populator waits for the playhead, or has ended.</summary>
    public bool SubsectionPopulateComplete => _subsectionPopulateComplete;

    /// <summary>Whether the whole record is on the timeline.</summary>
    public bool PopularEnd { get; private set; }

    /// <summary>The last step that is wholly on the timeline; -1 when none is.</summary>
    public int lastStepIndex { get; private set; } = -1;

    /// <summary>The frames of all packages so far.</summary>
    public int currentTotalBattleRecordLength { get; private set; }

    /// <summary>The frames of the latest package.</summary>
    public int currentSkillLength { get; private set; }

    private bool IsFarAhead => _timelineBuilder is { IsSkipped: false } builder &&
        _currentStartAt - builder.GetCurrentFrame() > MAX_BEYOND_FRAME;

    public void SetRootObject(Transform? root) => _rootObject = root;

    public void SetMaxBeyondFrame(int frames) => MAX_BEYOND_FRAME = frames;

    public void SetListenRoundChange(bool listen) => _listenRoundChange = listen;

    /// <summary>Works on a copy of the record; the caller's stays as it is. A long record ends only while it is being played.</summary>
    /// <param name="beforePopulateLine">Called when the timeline exists: from then on its speed and handler can be set.</param>
    /// <param name="targetRound">Has no effect.</param>
    public IEnumerator PopulateTimeline(
        NormalBattleRecordData? record, Action? beforePopulateLine = null, int targetRound = 0, Action? onPopularComplete = null)
    {
        _run++;
        _recordData = record is null ? null : NormalBattleRecordData.Parser.ParseFrom(record.ToByteArray());
        currentRound = 0;
        _subsectionPopulateComplete = false;
        PopularEnd = false;
        yield return WhileCurrent(Populate(beforePopulateLine, targetRound, onPopularComplete));
    }

    /// <summary>Makes an empty timeline of the estimated length.</summary>
    public IEnumerator PrepareTimeline(NormalBattleRecordData? record) => WhileCurrent(StartTimeline(record));

    public void Play() => _timelineBuilder?.Play();

    public void PlayStart() => _timelineBuilder?.PlayStart();

    public void Stop() => _timelineBuilder?.Stop();

    public void SetTimeScale(float timeScale) => _timelineBuilder?.SetTimeScale(timeScale);

    public void SetCompleteHandler(Action? onComplete) => _timelineBuilder?.SetCompleteHandler(onComplete);

    /// <summary>
    /// Skips to the end: no further event runs, and the warriors take the HP that is booked for them. The rest of the record is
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

    /// <summary>Every event goes through this.</summary>
    public void AddTimelineBuilderType(Type eventType, ParamDataBusFull param, int fromFrame, int toFrame)
    {
        if (_disposed || _timelineBuilder is null)
            return;

        _timelineBuilder.AddAction(eventType, param, fromFrame, toFrame);
        _lastTriggerFrame = Math.Max(_lastTriggerFrame, fromFrame);
    }

    private static void LetWarriorsMove() => BattleRecordPlayerTimelineContext.WarriorManager?.IsActive = true;

    /// <summary>
    /// Steps a routine and those that it yields, and ends them all at their next <c>yield</c> once <see cref="_run"/> has changed.
    /// So none of them needs to ask after a wait whether its record still plays.
    /// </summary>
    private IEnumerator WhileCurrent(IEnumerator routine)
    {
        int run = _run;
        Stack<IEnumerator> chain = new([routine]);
        try
        {
            while (run == _run && chain.TryPeek(out IEnumerator? innermost))
            {
                // Only iterators are stepped here. Waits and requests are enumerators too, but for the engine to wait for.
                if (!innermost.MoveNext())
                    chain.Pop();
                else if (innermost.Current is IEnumerator<object> nested)
                    chain.Push(nested);
                else if (run == _run)
                    yield return innermost.Current;
            }
        }
        finally
        {
            foreach (IDisposable unfinished in chain.OfType<IDisposable>())
                unfinished.Dispose();
        }
    }

    private IEnumerator StartTimeline(NormalBattleRecordData? record)
    {
        yield return SkillMetaConfHolder.Instance.Initialize();
        _timelineBuilder ??= new BattleTimelineBuilder();
        _timelineBuilder.StartNewTimeline(_rootObject, "Fight");
        _timelineBuilder.SetCurrentFrameBase(0);
        _approximatelyMaxFrame = BattleRecordPreParser.PreParse(record, null);
        _timelineBuilder.SetMaxFrameCount((int)_approximatelyMaxFrame);
    }

    private IEnumerator Populate(Action? beforePopulateLine, int targetRound, Action? onPopularComplete)
    {
        int run = _run;
        yield return PrepareTimeline(_recordData);
        _disposed = false;
        _currentStartAt = 0;
        _lastTriggerFrame = 0;
        _timelineBuilder?.SetGrowing(true);
        _timelineBuilder?.SetMaxFrameCount(0);
        try
        {
            beforePopulateLine?.Invoke();
            yield return ParseRecordData(targetRound);
        }
        finally
        {
            // Also after a failure, so that the battle plays as far as it has got, and ends.
            if (run == _run)
                EndPopulation();
        }

        if (run == _run)
            onPopularComplete?.Invoke();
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

    /// <summary>The frames count from the pointer.</summary>
    private void Schedule(EventSetup setup, int from, int to) => ScheduleAfter(_currentStartAt, setup, from, to);

    /// <summary>For as long as the package's action lasts.</summary>
    private void Schedule(EventSetup setup, TimelineActionDef definition) => ScheduleAfter(_currentStartAt, setup, definition);

    private void ScheduleAfter(int startAt, EventSetup setup, int from, int to) => AddTimelineBuilderType(
        setup.EventType, setup.Parameters, ExpandTimePointMacro(startAt, from), ExpandTimePointMacro(startAt, to));

    private void ScheduleAfter(int startAt, EventSetup setup, TimelineActionDef definition) => AddTimelineBuilderType(
        setup.EventType, setup.Parameters,
        ExpandTimePointMacro(startAt, definition), ExpandTimePointMacro(startAt, definition.EndFrame));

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
        Advance(delta - SkillOverlap);
        while (IsFarAhead)
        {
            _subsectionPopulateComplete = true;
            LetWarriorsMove();
            yield return BattleDataSystemUtils.GetDelayInitSkillWaiter();
        }
        _subsectionPopulateComplete = false;
    }
}
