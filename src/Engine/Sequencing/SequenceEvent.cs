using Engine.Scene;

namespace Engine.Sequencing;

/// <summary>
/// Something that happens over a range of frames. One whose last frame lies before its first triggers and finishes at once.
/// </summary>
public class SequenceEvent : SequencePart
{
    private static long _made;

    public SequenceEvent() => SetDefaultValues();

    internal enum Stage
    {
        Ready,
        Running,
        Finished,
    }

    [Authored]
    public int FromFrame { get; set => SetFrame(ref field, value); }

    [Authored]
    public int ToFrame { get; set => SetFrame(ref field, value); }

    /// <summary>What its timeline acts on.</summary>
    public virtual Transform? Subject => this.GetAbove<SequenceTimeline>()?.Subject;

    /// <summary>A label for those who look at a sequence; the sequence does not read it, nor the two lengths.</summary>
    public virtual string Text { get; set; } = "";

    public virtual int MinLength => 1;

    public virtual int MaxLength => int.MaxValue;

    /// <summary>Events of one frame trigger in the order of this.</summary>
    internal long Serial { get; } = ++_made;

    internal Stage Progress { get; set; }

    internal bool IsInitialized { get; set; }

    /// <summary>Once, before its trigger.</summary>
    public virtual void Init() => HandleInit();

    public override void Stop() => HandleStop();

    public override void Dispose() => Progress = Stage.Finished;

    /// <summary>From the constructor, before authored values.</summary>
    public virtual void SetDefaultValues()
    {
    }

    public virtual void HandleFrameRangeChanged()
    {
    }

    /// <summary>Once, when the playhead first reaches or passes the first frame.</summary>
    /// <param name="seconds">By how much it has passed it.</param>
    public virtual void HandleTrigger(float seconds)
    {
    }

    /// <summary>Once, when the playhead has passed the last frame, or the sequence ends.</summary>
    public virtual void HandleFinish()
    {
    }

    public virtual void HandleInit()
    {
    }

    /// <summary>The sequence is stopped while this runs.</summary>
    public virtual void HandlePause()
    {
    }

    /// <summary>The sequence goes on after that.</summary>
    public virtual void HandleResume()
    {
    }

    public virtual void HandleStop()
    {
    }

    /// <summary>Once in every update between trigger and finish.</summary>
    public virtual void HandleUpdate(float seconds)
    {
    }

    /// <summary>Just before the trigger.</summary>
    public virtual void BeforeEvent()
    {
    }

    /// <summary>Just after the finish.</summary>
    public virtual void AfterEvent()
    {
    }

    private void SetFrame(ref int stored, int value)
    {
        if (stored == value)
            return;

        stored = value;
        Sequence.NoteEdit();
        HandleFrameRangeChanged();
    }
}
