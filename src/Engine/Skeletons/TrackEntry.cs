using Engine.Routines;

namespace Engine.Skeletons;

/// <summary>
/// One playing or queued animation of a <see cref="SkeletonPlayer"/>. Waiting for it ends at its first completion, or when it is dropped.
/// </summary>
public sealed class TrackEntry : Wait
{
    private bool _done;

    internal TrackEntry()
    {
    }

    /// <summary>At the end, and for a looping entry at the end of every pass.</summary>
    public event Action<TrackEntry>? Completed;

    public int Track { get; private set; }
    public string AnimationName { get; private set; } = "";
    public bool Loops { get; private set; }

    /// <summary>Seconds into the present pass. Writing it raises no events.</summary>
    public float Time { get; set; }

    public float Length => Animation?.Length ?? 0;

    public override bool IsDone => _done;

    internal SkeletonAnimation? Animation { get; private set; }
    internal float Delay { get; set; }
    internal TrackEntry? Next { get; set; }

    /// <summary>Seconds since the end that <see cref="Next"/> waits for; null before it.</summary>
    internal float? SinceEnd { get; set; }

    internal bool HasMoved { get; set; }
    internal bool IsDropped { get; private set; }

    /// <summary>Whether nobody was given it to keep, so that it can stand for another animation once it is dropped.</summary>
    internal bool IsReusable { get; init; }

    internal void Begin(int track, string animationName, SkeletonAnimation? animation, bool loops)
    {
        Track = track;
        AnimationName = animationName;
        Animation = animation;
        Loops = loops;
        Time = 0;
        Next = null;
        SinceEnd = null;
        Completed = null;
        HasMoved = false;
        IsDropped = false;
        _done = false;
    }

    internal void Complete()
    {
        _done = true;
        Guarded.Raise(Completed, this);
    }

    /// <summary>Lets go of this entry and of those queued behind it.</summary>
    internal void Drop()
    {
        for (TrackEntry? entry = this; entry != null; entry = entry.Next)
        {
            entry._done = true;
            entry.IsDropped = true;
        }
    }
}
