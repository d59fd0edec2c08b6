using Engine.Scene;
using Engine.Time;

namespace Engine.Animation;

/// <summary>Plays one of its clips at a time, by name, on its own object.</summary>
public sealed class ClipPlayer : Component, IAdvancing
{
    public List<Clip?> Clips = [];

    /// <summary>The name of the clip that starts whenever the component is enabled.</summary>
    public string? PlaysWhenEnabled;

    private readonly Dictionary<Clip, ClipState> _states = [];
    private ClipState? _playing;

    public bool IsPlaying => _playing != null;

    public IEnumerable<ClipState> States => Clips.OfType<Clip>().Select(StateOf);

    /// <summary>Time and speed of the clip of that name; null when there is no such clip.</summary>
    public ClipState? this[string? name] => Clips.Find(clip => clip != null && clip.Name == name) is { } found ? StateOf(found) : null;

    FramePhase IAdvancing.Phase => FramePhase.Animation;

    public override void Enabled() => Play(PlaysWhenEnabled);

    public override void Disabled() => Stop();

    public bool Has(string? name) => this[name] != null;

    public bool IsPlayingClip(string? name) => _playing != null && _playing.Name == name;

    /// <summary>Plays a clip from its <see cref="ClipState.Time"/> and stops the one before. False when there is no such clip.</summary>
    public bool Play(string? name)
    {
        if (this[name] is not { } state)
            return false;

        // The event at a clip's very end may play that clip again.
        if (state != _playing || state is { Time: 1, Speed: > 0, Clip.Loops: false })
        {
            Stop();
            state.Run.FindTargetsAnew();
        }

        _playing = state;
        return true;
    }

    /// <summary>Stops the clip of that name, or without a name whichever plays, and sets its time to 0.</summary>
    public void Stop(string? name = null)
    {
        if ((name == null ? _playing : this[name]) is not { } state)
            return;
        state.Time = 0;
        if (state == _playing)
            _playing = null;
    }

    void IAdvancing.Advance()
    {
        if (_playing is { Speed: not 0 } state && !state.Run.Advance(GameClock.Step * state.Speed, state.Clip.Loops))
            Stop(state.Name);
    }

    private ClipState StateOf(Clip clip) =>
        _states.TryGetValue(clip, out ClipState? state) ? state : _states[clip] = new ClipState(clip, Owner);
}
