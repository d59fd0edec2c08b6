using Engine.Routines;

namespace Engine.Skeletons;

/// <summary>
/// One playing or queued animation of a <see cref="SkeletonPlayer"/>. Waiting for it ends at its first completion, or when it is dropped.
/// </summary>
public sealed class TrackEntry : Wait
{
    private bool _done;

    internal TrackEntry(int track, string animationName, SkeletonAnimation? animation, bool loops, float delay) =>
        (Track, AnimationName, Animation, Loops, Delay) = (track, animationName, animation, loops, delay);

    /// <summary>At the end, and for a looping entry at the end of every pass.</summary>
    public event Action<TrackEntry>? Completed;

    public int Track { get; }
    public string AnimationName { get; }
    public bool Loops { get; }

    /// <summary>Seconds into the present pass. Writing it raises no events.</summary>
    public float Time { get; set; }

    public float Length => Animation?.Length ?? 0;

    public override bool IsDone => _done;

    internal SkeletonAnimation? Animation { get; }
    internal float Delay { get; }
    internal TrackEntry? Next { get; set; }

    /// <summary>Seconds since the end that <see cref="Next"/> waits for; none before it.</summary>
    internal float? SinceEnd { get; set; }

    internal bool HasMoved { get; set; }
    internal bool IsDropped { get; private set; }

    internal void Complete()
    {
        _done = true;
        Guarded.Raise(Completed, this);
    }

    /// <summary>Lets go of this entry and of those queued behind it.</summary>
    internal void Drop()
    {
        for (TrackEntry? entry = this; entry != null; entry = entry.Next)
            entry._done = entry.IsDropped = true;
    }
}
