using Engine.Scene;
using Engine.Time;

namespace Engine.Animation;

/// <summary>A clip on one object: its playhead, the values it sets and the events it raises.</summary>
internal sealed class ClipRun(Clip? clip, SceneObject root)
{
    public const float Tolerance = (float)GameClock.Tolerance;

    // For each track of the clip what it acts on, and what sets the value there.
    private object?[] _targets = [];
    private Action<float>?[] _setters = [];
    private bool _isBound;

    // For each event of the clip its calls, and the components among which they were looked for.
    private AuthoredListener[][] _calls = [];
    private Component[] _receivers = [];

    private float _time;
    private bool _atStart = true;
    private int _jumps;

    public float Length => clip?.Length ?? 0;

    /// <summary>Passes ended since the last <see cref="JumpTo"/>.</summary>
    public int Passes { get; private set; }

    /// <summary>The share of the present pass that has been played.</summary>
    public float Share => Length > 0 ? _time / Length : Math.Min(Passes, 1);

    /// <summary>Moves the playhead without raising events, and ends an <see cref="Advance"/> that is raising them.</summary>
    public void JumpTo(float share)
    {
        _time = (share > 0 ? Math.Min(share, 1) : 0) * Length;
        _atStart = _time == 0;
        Passes = 0;
        _jumps++;
    }

    /// <summary>Plays on, or back for negative seconds. False once a clip that does not loop has reached its end.</summary>
    public bool Advance(float seconds, bool loops)
    {
        int jumps = _jumps;
        // In a frame without time, a clip that plays backwards advances by -0.
        bool isBackwards = float.IsNegative(seconds);
        float direction = isBackwards ? -1 : 1;
        float end = isBackwards ? 0 : Length;
        float left = Math.Abs(seconds);
        for (int passes = 0; passes < GameClock.MostPassesAFrame; passes++)
        {
            float from = _atStart ? _time - direction : _time;
            float room = Math.Abs(end - _time);
            bool arrives = left >= room - Tolerance;
            _time = arrives ? end : _time + left * direction;
            _atStart = false;
            Show();
            RaiseEvents(from, direction, jumps);
            if (!arrives || jumps != _jumps)
                return true;

            Passes++;
            if (!loops || Length <= Tolerance)
                return false;
            left = Math.Max(left - room, 0);
            _time = Length - end;
            _atStart = true;
        }
        return true;
    }

    public void Show()
    {
        Bind();
        foreach (Action<float>? set in _setters)
            set?.Invoke(_time);
    }

    /// <summary>Finds what the clip sets and calls, unless that is done.</summary>
    public void Bind()
    {
        if (_isBound && !Array.Exists(_targets, static target => target is EngineObject { IsDestroyed: true }))
            return;

        _isBound = true;
        BindTracks();
        BindEvents();
    }

    /// <summary>To be called at each start: other objects may have come below since the last one.</summary>
    public void FindTargetsAnew() => _isBound = false;

    private void BindTracks()
    {
        if (clip is null)
            return;

        int known = _targets.Length;
        Array.Resize(ref _targets, clip.Tracks.Count);
        Array.Resize(ref _setters, clip.Tracks.Count);
        for (int i = 0; i < _targets.Length; i++)
        {
            Clip.Track track = clip.Tracks[i];
            object? target = TrackBinder.FindTarget(track, root);
            if (i < known && ReferenceEquals(target, _targets[i]))
                continue;

            _targets[i] = target;
            _setters[i] = target is null ? null : TrackBinder.Bind(track, target);
            if (_setters[i] is null && i >= known)
                GameConsole.Warning($"Clip \"{clip.Name}\" finds no {track.Type}.{track.Member} at \"{root.Name}/{track.Path}\".", root);
        }
    }

    /// <summary>Callers often add the component that listens after they have started the clip.</summary>
    private void BindEvents()
    {
        if (clip is not { Events.Count: > 0 } || (_calls.Length == clip.Events.Count && root.Components.SequenceEqual(_receivers)))
            return;

        _receivers = [.. root.Components];
        _calls = [.. clip.Events.Select(CallsOf)];
    }

    private AuthoredListener[] CallsOf(Clip.Event due)
    {
        object[] arguments = due.Argument is { } text ? [text] : [];
        return [.. _receivers.Select(receiver => new AuthoredListener(receiver, due.Method, arguments)).Where(call => call.IsBound)];
    }

    private void RaiseEvents(float from, float direction, int jumps)
    {
        float to = _time;
        for (int i = 0; i < clip?.Events.Count && jumps == _jumps; i++)
        {
            Index place = direction > 0 ? i : ^(i + 1);
            float time = clip.Events[place].Time;
            if ((time - from) * direction <= Tolerance || (time - to) * direction > Tolerance)
                continue;

            // Whoever hears the event finds the clip at that time, not where a long frame has brought it.
            _time = Math.Abs(time - to) > Tolerance ? time : to;
            Raise(place);
        }

        if (jumps == _jumps)
            _time = to;
    }

    private void Raise(Index place)
    {
        BindEvents();
        foreach (AuthoredListener call in _calls[place])
            call.Invoke();
    }
}
