using Engine.Scene;
using Engine.Time;

namespace Engine.Animation;

/// <summary>A clip on one object: its playhead, the values it sets and the events it raises.</summary>
internal sealed class ClipRun(Clip? clip, SceneObject root)
{
    public const float Tolerance = (float)GameClock.Tolerance;

    private Action<float>[]? _setters;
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
        float direction = seconds < 0 ? -1 : 1;
        float end = seconds < 0 ? 0 : Length;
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
            (_time, _atStart) = (Length - end, true);
        }
        return true;
    }

    public void Show()
    {
        foreach (Action<float> set in _setters ??= Bind())
            set(_time);
    }

    private Action<float>[] Bind()
    {
        var setters = new List<Action<float>>();
        foreach (Clip.Track track in clip?.Tracks ?? [])
        {
            if (TrackBinder.Bind(track, root) is { } setter)
                setters.Add(setter);
            else
                GameConsole.Warning($"Clip \"{clip!.Name}\" finds no {track.Type}.{track.Member} at \"{root.Name}/{track.Path}\".", root);
        }
        return [.. setters];
    }

    private void RaiseEvents(float from, float direction, int jumps)
    {
        float to = _time;
        for (int i = 0; i < clip?.Events.Count && jumps == _jumps; i++)
        {
            Clip.Event due = clip.Events[direction > 0 ? i : ^(i + 1)];
            if ((due.Time - from) * direction > Tolerance && (due.Time - to) * direction <= Tolerance)
                Raise(due);
        }
    }

    private void Raise(Clip.Event due)
    {
        foreach (Component component in root.GetAll<Component>())
        {
            var call = new AuthoredListener(component, due.Method, due.Argument is { } text ? [text] : []);
            if (call.IsBound)
                call.Invoke();
        }
    }
}
