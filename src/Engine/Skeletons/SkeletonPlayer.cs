using Engine.Time;

namespace Engine.Skeletons;

/// <summary>
/// Plays a skeleton's animations on numbered tracks; a higher track wins where two move the same thing.
/// Handlers may change any track, also the one that they are told about.
/// </summary>
public sealed class SkeletonPlayer
{
    private const float Tolerance = (float)GameClock.Tolerance;

    private readonly SkeletonData _data;
    private readonly List<TrackEntry?> _tracks = [];
    private readonly List<TrackEntry> _unknown = [];

    // A dropped entry that the next Play takes, and the one whose handlers may be running, which it must not take.
    private TrackEntry? _spare, _advancing;

    internal SkeletonPlayer(SkeletonData data) => _data = data;

    public event Action<TrackEntry>? Completed;

    public event Action<TrackEntry, string>? Event;

    /// <summary>Whether the pose differs from the one last shown.</summary>
    internal bool HasChanged { get; private set; }

    public TrackEntry? Current(int track) => track >= 0 && track < _tracks.Count ? _tracks[track] : null;

    /// <summary>Plays an animation now. An unknown one disturbs nothing and, unless it loops, completes at the next update.</summary>
    public TrackEntry Set(int track, string name, bool loop)
    {
        var entry = new TrackEntry();
        if (Begin(entry, track, name, loop))
            Replace(track, entry);
        return entry;
    }

    /// <summary>
    /// <see cref="Set"/> for a figure that changes its animation all the time. It uses its entries again, so they must not be kept.
    /// </summary>
    public void Play(int track, string name, bool loop)
    {
        TrackEntry entry = _spare is null || _spare == _advancing ? new TrackEntry { IsReusable = true } : _spare;
        _spare = null;
        if (Begin(entry, track, name, loop))
            Replace(track, entry);
    }

    /// <summary>Plays an animation some seconds after the end of the track's last entry, or of its present pass.</summary>
    public TrackEntry Queue(int track, string name, bool loop, float delay = 0)
    {
        if (Current(track) is not { } last)
            return Set(track, name, loop);
        while (last.Next != null)
            last = last.Next;

        var entry = new TrackEntry { Delay = Math.Max(delay, 0) };
        if (Begin(entry, track, name, loop))
            last.Next = entry;
        return entry;
    }

    /// <summary>Returns what the track moves to rest; the entry completes after the mix time.</summary>
    public TrackEntry SetEmpty(int track, float mix)
    {
        var entry = new TrackEntry();
        entry.Begin(track, "", new SkeletonAnimation { Length = Math.Max(mix, 0) }, loops: false);
        Replace(track, entry);
        return entry;
    }

    public void Clear(int track)
    {
        if (Current(track) != null)
            Replace(track, null);
    }

    public void ClearAll()
    {
        for (int track = 0; track < _tracks.Count; track++)
            Clear(track);
    }

    internal void Advance(float seconds)
    {
        for (int count = _unknown.Count; count > 0 && _unknown.Count > 0; count--)
        {
            TrackEntry entry = _unknown[0];
            _unknown.RemoveAt(0);
            Complete(entry);
        }
        for (int track = 0; track < _tracks.Count; track++)
            AdvanceTrack(track, seconds);
    }

    internal void ApplyTo(SkeletonPose pose)
    {
        HasChanged = false;
        pose.Rest();
        foreach (TrackEntry? entry in _tracks)
        {
            if (entry != null)
                pose.Apply(entry.Animation!, entry.Time);
        }
    }

    /// <summary>Ends every wait and drops every handler, also in the middle of an update.</summary>
    internal void Retire()
    {
        Completed = null;
        Event = null;
        ClearAll();
        _unknown.ForEach(entry => entry.Drop());
        _unknown.Clear();
    }

    /// <summary>False for an animation that the skeleton lacks.</summary>
    private bool Begin(TrackEntry entry, int track, string name, bool loop)
    {
        entry.Begin(track, name, _data.FindAnimation(name), loop);
        if (entry.Animation != null)
            return true;

        _data.ReportMissing("animation", name);
        if (loop)
            entry.Drop();
        else
            _unknown.Add(entry);
        return false;
    }

    private void Replace(int track, TrackEntry? entry)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(track);
        while (_tracks.Count <= track)
            _tracks.Add(null);
        _tracks[track]?.Drop();
        if (_tracks[track] is { IsReusable: true } dropped)
            _spare = dropped;
        _tracks[track] = entry;
        HasChanged = true;
    }

    private void AdvanceTrack(int track, float seconds)
    {
        while (_tracks[track] is { } entry)
        {
            _advancing = entry;
            AdvanceEntry(entry, seconds);
            _advancing = null;
            if (entry.IsDropped || entry is not { Next: { } next, SinceEnd: { } sinceEnd } || sinceEnd < next.Delay - Tolerance)
                return;

            // The successor takes the rest of this frame, but no time from before it was queued.
            seconds = Math.Clamp(sinceEnd - next.Delay, 0, seconds);
            entry.Next = null;
            Replace(track, next);
        }
    }

    private void AdvanceEntry(TrackEntry entry, float seconds)
    {
        entry.SinceEnd += seconds;
        if (entry.IsDone && !entry.Loops)
            return;

        if (seconds > 0)
            HasChanged = true;
        float from = entry.HasMoved || entry.Time > 0 ? entry.Time + Tolerance : -1;
        float time = entry.Time + seconds;
        entry.HasMoved = true;
        for (int passes = 0; passes < GameClock.MostPassesAFrame; passes++)
        {
            entry.Time = Math.Min(time, entry.Length);
            RaiseEvents(entry, from, entry.Time + Tolerance);
            if (entry.IsDropped || time < entry.Length - Tolerance)
                return;

            time = Math.Max(time - entry.Length, 0);
            Complete(entry);
            if (!entry.Loops || entry.Next != null)
                entry.SinceEnd ??= time;
            if (!entry.Loops || entry.IsDropped || entry.Length <= Tolerance || entry.SinceEnd >= entry.Next?.Delay)
                return;
            from = -1;
        }
    }

    private void RaiseEvents(TrackEntry entry, float after, float upTo)
    {
        foreach (SkeletonAnimation.NameKey key in entry.Animation!.Events)
        {
            if (key.Time > after && key.Time <= upTo && !entry.IsDropped)
                Guarded.Raise(Event, entry, key.Name ?? "");
        }
    }

    private void Complete(TrackEntry entry)
    {
        entry.Complete();
        Guarded.Raise(Completed, entry);
    }
}
