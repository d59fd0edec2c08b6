using Engine.Scene;
using Engine.Time;
using Stage = Engine.Sequencing.SequenceEvent.Stage;

namespace Engine.Sequencing;

/// <summary>
/// Plays events along a line of frames. One update may span many frames: all triggers and finishes in it run in the order of their
/// frames. A frame costs only what triggers or runs in it, however many events are placed. Handlers may edit, stop or restart it.
/// </summary>
public sealed class Sequence : Component, IAdvancing
{
    public const int FrameRate = 60;

    private const double Tolerance = GameClock.Tolerance * FrameRate;

    /// <summary>Parts know no way up before they are attached, so an edit anywhere has every sequence collect its events anew.</summary>
    private static int _edits;

    /// <summary>The events that have not triggered, the next one last.</summary>
    private readonly List<SequenceEvent> _waiting = [];
    private readonly List<SequenceEvent> _running = [];
    private int? _collectedAtEdit;
    private double _playhead;

    /// <summary>Grows when a handler stops it or moves the playhead, which ends the update that called the handler.</summary>
    private int _interruptions;

    public SequenceList<SequenceContainer> Containers { get; } = [];

    /// <summary>Raised after the last events, when <see cref="IsPlaying"/> is false already; not by <see cref="Stop"/>.</summary>
    public Signal<Sequence> Finished { get; } = new();

    /// <summary>In frames.</summary>
    public int Length { get; set; }

    /// <summary>0 freezes.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>While set, the playhead waits at the end without finishing, and goes on when the length grows.</summary>
    public bool HoldsAtEnd { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Moving it back readies the events from there on again.</summary>
    public int CurrentFrame { get => (int)(_playhead + Tolerance); set => MovePlayhead(value); }

    FramePhase IAdvancing.Phase => FramePhase.Sequences;

    private IEnumerable<SequenceEvent> AllEvents =>
        Containers.SelectMany(container => container.Timelines).SelectMany(timeline => timeline.Tracks).SelectMany(track => track.Events);

    /// <summary>A new sequence on that object, with one container.</summary>
    public static Sequence Create(SceneObject owner)
    {
        var sequence = owner.Add<Sequence>();
        var container = SequenceContainer.Create();
        container.AttachTo(sequence);
        sequence.Containers.Add(container);
        return sequence;
    }

    /// <summary>Goes on from the current frame.</summary>
    public void Play()
    {
        if (IsPlaying)
            return;

        IsPlaying = true;
        TellRunning(static running => running.HandleResume());
    }

    public void PlayFromFrame(int frame) => PlayFrom(frame);

    public void PlayFromTime(float seconds) => PlayFrom((double)seconds * FrameRate);

    /// <summary>Does not rewind.</summary>
    public void Stop()
    {
        bool wasPlaying = IsPlaying;
        IsPlaying = false;
        _interruptions++;
        if (wasPlaying)
            TellRunning(static running => running.HandlePause());
        SequencePart.StopAll(Containers);
    }

    /// <summary>Forgets what it has collected from its tracks; the next update collects anew.</summary>
    public void ClearTrackCaches()
    {
        _waiting.Clear();
        _running.Clear();
        _collectedAtEdit = null;
    }

    /// <summary>Stops playing and disposes all its parts.</summary>
    public void Dispose()
    {
        IsPlaying = false;
        _interruptions++;
        SequencePart.DisposeAll(Containers);
        ClearTrackCaches();
    }

    /// <summary>Removes it and its parts' objects at the end of the frame; the object that it lies on stays.</summary>
    public void Destroy()
    {
        IsPlaying = false;
        _interruptions++;
        foreach (SequenceContainer container in Containers)
            Destroy(container.Owner);
        Destroy(this);
    }

    internal static void NoteEdit() => _edits++;

    void IAdvancing.Advance()
    {
        if (!IsPlaying)
            return;

        int interruptions = _interruptions;
        _playhead = Math.Min(_playhead + (double)GameClock.Step * FrameRate * Math.Max(Speed, 0), Math.Max(Length, 0));
        while (interruptions == _interruptions && RunNext())
        {
        }
        for (int i = 0; interruptions == _interruptions && i < _running.Count; i++)
            Guarded.Run(static call => call.Event.HandleUpdate(call.Seconds), (Event: _running[i], Seconds: SecondsInto(_running[i])));
        if (interruptions == _interruptions && IsAtEnd())
        {
            IsPlaying = false;
            Finished.Invoke(this);
        }
    }

    private bool IsAtEnd() => !HoldsAtEnd && CurrentFrame >= Length;

    private float SecondsInto(SequenceEvent placed) => (float)(Math.Max(0, _playhead - placed.FromFrame) / FrameRate);

    private void PlayFrom(double frame)
    {
        MovePlayhead(frame);
        Play();
    }

    private void MovePlayhead(double frame)
    {
        if (frame <= _playhead)
        {
            foreach (SequenceEvent placed in AllEvents.Where(placed => placed.FromFrame >= frame))
                placed.Progress = Stage.Ready;
        }
        _playhead = Math.Max(frame, 0);
        _interruptions++;
        ClearTrackCaches();
    }

    /// <summary>Runs the earliest trigger or finish that is due; at one frame a finish comes first. False when none is.</summary>
    private bool RunNext()
    {
        CollectIfEdited();
        SequenceEvent? starting = _waiting is [.., var next] && next.FromFrame <= CurrentFrame ? next : null;
        SequenceEvent? ending = null;
        foreach (SequenceEvent running in _running)
            ending = running.ToFrame < (ending?.ToFrame ?? long.MaxValue) ? running : ending;

        if (ending is not null
            && (starting is null ? IsAtEnd() || ending.ToFrame < _playhead - Tolerance : ending.ToFrame <= starting.FromFrame))
            Finish(ending);
        else if (starting is not null)
            Trigger(starting);
        else
            return false;
        return true;
    }

    private void Trigger(SequenceEvent placed)
    {
        _waiting.RemoveAt(_waiting.Count - 1);
        if (placed == null || placed.Progress != Stage.Ready)
            return;

        placed.Progress = Stage.Running;
        _running.Add(placed);
        if (!placed.IsInitialized)
            Guarded.Run(static placed => placed.Init(), placed, placed);
        placed.IsInitialized = true;
        Guarded.Run(static placed => placed.BeforeEvent(), placed, placed);
        Guarded.Run(static call => call.Event.HandleTrigger(call.Seconds), (Event: placed, Seconds: SecondsInto(placed)), placed);
    }

    private void Finish(SequenceEvent placed)
    {
        _running.Remove(placed);
        if (placed == null || placed.Progress != Stage.Running)
            return;

        placed.Progress = Stage.Finished;
        Guarded.Run(static placed => placed.HandleFinish(), placed, placed);
        Guarded.Run(static placed => placed.AfterEvent(), placed, placed);
    }

    private void TellRunning(Action<SequenceEvent> tell)
    {
        CollectIfEdited();
        foreach (SequenceEvent running in _running.ToArray())
            Guarded.Run(tell, running, running);
    }

    private void CollectIfEdited()
    {
        if (_collectedAtEdit == _edits)
            return;

        ClearTrackCaches();
        _collectedAtEdit = _edits;
        foreach (SequenceEvent placed in AllEvents.Where(placed => placed.Progress != Stage.Finished))
            (placed.Progress == Stage.Ready ? _waiting : _running).Add(placed);
        _waiting.Sort(static (first, second) => (second.FromFrame, second.Serial).CompareTo((first.FromFrame, first.Serial)));
    }
}
