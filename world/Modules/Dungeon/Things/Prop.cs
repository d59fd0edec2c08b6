using Engine.Animation;
using Engine.Skeletons;

/// <summary>
/// The picture of a thing. It plays a clip when its tile enters a state, and another on a cue. A state that the tile had when it was
/// first seen is shown by the end of its clip, so a floor that is restored replays nothing.
/// </summary>
public sealed class Prop : ScriptComponent
{
    /// <summary>Also the state of a tile that the map has not set up.</summary>
    private const int Unknown = int.MinValue;

    public string kind = "";

    /// <summary>Whose state it shows.</summary>
    public DungeonTile? tile;

    /// <summary>The clips of states, and those of cues.</summary>
    public ClipPlayer? changes, cues;

    /// <summary>Where sparks arrive and loot sets out.</summary>
    public Transform focus = null!;

    /// <summary>What lies on the ground below it, and hears its cues too.</summary>
    public Prop? trace;

    private int _shownState = Unknown;
    private Cue? _lastCue;

    private int State => FloorThings.StateOf(tile);

    /// <summary>Hiding it has stopped its clips in mid-motion. A change that came meanwhile is played now.</summary>
    public override void OnEnabled()
    {
        if (_lastCue is { } cue)
            Play(cues, NameOf(cue), from: 1);
        if (_shownState == Unknown || _shownState == State)
            ShowState(from: 1);
    }

    public override void OnFrame()
    {
        if (changes is not null && _shownState != State)
            ShowState(from: _shownState == Unknown ? 1 : 0);
    }

    public string NameOf(int state) => $"{kind}-enters-{state}";

    public string NameOf(Cue cue) => $"{kind}-on-{cue}";

    /// <summary>A cue without a clip is passed over.</summary>
    public void Play(Cue cue)
    {
        if (Play(cues, NameOf(cue), from: 0))
            _lastCue = cue;
        trace?.Play(cue);
    }

    /// <summary>An event of its clips.</summary>
    public void Sound(string name) => AudioPlayer.Play(name);

    /// <summary>An event of its clips.</summary>
    public void Perform(string animation) => this.GetBelow<SkeletonGraphic>()?.Player?.Set(0, animation, loop: false);

    /// <param name="from">A share of the clip; the events before it are not raised.</param>
    private static bool Play(ClipPlayer? player, string clip, float from)
    {
        if (player?.Play(clip) != true)
            return false;
        player[clip]!.Time = from;
        return true;
    }

    private void ShowState(float from)
    {
        _shownState = State;
        Play(changes, NameOf(_shownState), from);
    }
}
