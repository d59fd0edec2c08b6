using Engine;
using Engine.Scene;
using Engine.Sequencing;
using glib;

/// <summary>Owns the sequence that a battle plays on, with one track for each event. Without a sequence, nothing happens.</summary>
public sealed class BattleTimelineBuilder
{
    private const float SkipSeconds = 1;

    public Sequence? _fSequence;
    public SceneObject? timelineSceneObject;

    private SequenceContainer? _container;
    private SequenceTimeline? _timeline;
    private Action? _onBattleComplete;
    private int _skipTimer;
    private bool _isComplete;

    [ForScripts]
    public int _frameBase { get; private set; }

    /// <summary>After <see cref="PlayLastFrame"/> the timeline takes no more events and keeps its length.</summary>
    public bool IsSkipped { get; private set; }

    /// <summary>Does not dispose an earlier timeline.</summary>
    public void StartNewTimeline(Transform? root, string endName)
    {
        timelineSceneObject = new SceneObject("__timeline__" + endName);
        G.S.DataSystem.Set(timelineSceneObject.Name, this);
        timelineSceneObject.Transform.SetParent(root, keepWorld: false);

        _fSequence = Sequence.Create(timelineSceneObject);
        _fSequence.Finished.Add(OnTimelinePlayComplete);
        _container = _fSequence.Containers[0];
        _timeline = SequenceTimeline.Create(_container.Transform);
        _timeline.AttachTo(_container);
        _container.Timelines.Add(_timeline);

        // The sequence calls its events itself. Inactive, their thousand objects are passed over by everything that walks the scene.
        _timeline.Owner.Active = false;
        IsSkipped = false;
        _isComplete = false;
    }

    public void SetCurrentFrameBase(int frameBase) => _frameBase = frameBase;

    public void SetMaxFrameCount(int totalFrameCount)
    {
        if (!IsSkipped)
            _fSequence?.Length = totalFrameCount;
    }

    /// <summary>While more events are to come, the playhead waits at the end, and the battle is not reported complete.</summary>
    public void SetGrowing(bool isGrowing) => _fSequence?.HoldsAtEnd = isGrowing;

    public void AddAction<T>(ParamDataBusFull? param, int fromFrame, int toFrame) where T : FBattleEvent =>
        AddAction(typeof(T), param, fromFrame, toFrame);

    /// <summary>The event copies what it needs inside this call, so the record can be used again at once.</summary>
    public void AddAction(Type eventType, ParamDataBusFull? param, int fromFrame, int toFrame)
    {
        if (_timeline == null || IsSkipped)
            return;

        var track = SequenceTrack.Create(eventType);
        track.AttachTo(_timeline);
        var placed = (FBattleEvent)new SceneObject("action").Add(eventType);
        placed.AttachTo(track);
        placed.SetupInitParam(param);
        placed.FromFrame = fromFrame;
        placed.ToFrame = toFrame;
        track.Events.Add(placed);
        _timeline.Tracks.Add(track);
    }

    public void PlayStart()
    {
        _isComplete = false;
        _fSequence?.PlayFromFrame(0);
    }

    public void Play() => _fSequence?.Play();

    /// <summary>No further event runs; the battle is complete a second from now, unless it has been reported so before.</summary>
    public void PlayLastFrame()
    {
        if (_fSequence == null || IsSkipped || _isComplete)
            return;

        IsSkipped = true;
        _fSequence.Stop();
        _fSequence.Containers.Clear();
        _skipTimer = TimeClockManager.AddWait(SkipSeconds, OnSequenceWaitComplete);
    }

    public void Stop() => _fSequence?.Stop();

    public int GetCurrentFrame() => _fSequence?.CurrentFrame ?? 0;

    public void SetTimeScale(float timeScale) => _fSequence?.Speed = timeScale;

    public void SetCompleteHandler(Action? onComplete) => _onBattleComplete = onComplete;

    public void ClearTrackes()
    {
        _timeline?.Stop();
        _fSequence?.ClearTrackCaches();
    }

    /// <summary>Stops, disposes all events, and leaves a timeline without length that can be filled again.</summary>
    public void Empty()
    {
        _fSequence?.Stop();
        _timeline?.Dispose();
        _fSequence?.CurrentFrame = 0;
        SetMaxFrameCount(0);
    }

    /// <summary>The builder can start a new timeline afterwards.</summary>
    public void Dispose()
    {
        TimeClockManager.RemoveWait(_skipTimer);
        _timeline?.Stop();
        _fSequence?.Dispose();

        // A skip has taken the container out of the sequence.
        _container?.Dispose();
        EngineObject.Destroy(timelineSceneObject);
        _fSequence = null;
        _container = null;
        _timeline = null;
        _onBattleComplete = null;
        timelineSceneObject = null;
    }

    private void OnSequenceWaitComplete() => _fSequence?.PlayFromFrame(_fSequence.Length);

    private void OnTimelinePlayComplete(Sequence sequence)
    {
        // A skipped sequence that was played on may get here before its timer.
        TimeClockManager.RemoveWait(_skipTimer);
        _isComplete = true;
        _onBattleComplete?.Invoke();
    }
}
