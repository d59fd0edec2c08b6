using static DungeonTileEventType;

namespace Velquin.Content.Dungeon;

/// <summary>The events that triggers are made of, and their conditions. Texts are given by their keys.</summary>
[Helper]
internal static class Steps
{
    /// <summary>How long the camera pans to a stop of a tour, and how long it stays with a cause before it leaves for the effect.</summary>
    public const float PanSeconds = 0.8f, CauseSeconds = 0.7f;

    /// <summary>From a cause until the camera has all but reached its effect.</summary>
    public const float RevealSeconds = CauseSeconds + PanSeconds - 0.1f;

    private const string Self = "[Self]";
    private const int On = 1;
    private const float LookSeconds = 0.9f;

    /// <summary>The keeper speaks, a page for each key.</summary>
    public static DungeonTileEvent Say(params string[] pages) => new() { EventType = PLAY_SCENARIO, String0 = Joined(pages) };

    /// <summary>The same with two answers after the last page, and his reply to each; see <see cref="Thing.OnAnswer"/>.</summary>
    public static DungeonTileEvent Ask(string[] pages, (string Answer, string Reply) first, (string Answer, string Reply) second) => new()
    {
        EventType = OPTION_SELECT,
        String0 = Joined(pages),
        String1 = Joined(first.Answer, second.Answer),
        String2 = Joined(first.Reply, second.Reply),
    };

    public static DungeonTileEvent Tip(string text) => new() { EventType = TEXT_TIPS, String0 = $"L[{Joined(text)}]" };

    public static DungeonTileEvent Read(string text) => new() { EventType = HELP, String0 = Joined(text) };

    /// <summary>
    /// The steps behind it wait, and the map takes no taps. They never run if the visit ends meanwhile, or if the thing was touched and
    /// has left its state before the pause.
    /// </summary>
    public static DungeonTileEvent Pause(float seconds) =>
        new() { EventType = CALL_RT_FUNCTION, Script = FloorScripts.Pause, Float0 = seconds };

    /// <summary>The camera visits these things and comes back.</summary>
    public static DungeonTileEvent Tour(params Thing[] stops) => new()
    {
        EventType = CAMERA_ANIMATION,
        TargetPosList = [.. stops.Select(stop => stop.Cell)],
        Long0 = On,
        Float0 = PanSeconds,
        Float1 = LookSeconds,
    };

    public static DungeonTileEvent LiftFog(List<CellPos> cells) => new() { EventType = WAR_FOG_CLEAR, TargetPosList = cells };

    public static DungeonTileEvent NameFog(string group, List<CellPos> cells) =>
        new() { EventType = WAR_FOG_GROUP, String0 = group, TargetPosList = cells };

    public static DungeonTileEvent LiftFog(string group) => new() { EventType = WAR_FOG_CLEAR, Script = "[Group]", String0 = group };

    /// <summary>The thing enters a state, and all that depends on it follows.</summary>
    public static DungeonTileEvent[] Become(int state) =>
    [
        new() { EventType = CHANGE_TILE_STATE, String0 = Self, Long0 = state },
        new() { EventType = RUNTIME_VALUE_TRIGGER },
        new() { EventType = CALL_RT_FUNCTION, Script = FloorScripts.CountGoals },
        new() { EventType = SAVE_PROGRESS },
    ];

    public static DungeonTileEvent OwnCell(bool walkable) =>
        new() { EventType = NAV_MAP_CELL_CHANGE, String0 = Self, Long0 = walkable ? On : 0 };

    public static DungeonTileCondition Beside() =>
        new() { OperatorType = ComparisonOperatorType.RT_CONDITION, StringValue = FloorScripts.IsBeside };

    public static DungeonTileCondition InState(Thing thing, int state) => new()
    {
        OperatorType = ComparisonOperatorType.RT_CONDITION,
        StringValue = $"{FloorScripts.InState}||{thing.Cell}",
        IntValue = state,
    };

    public static DungeonTileCondition AllDone(params Thing[] things) =>
        new() { GroupType = ComparisonGroupType.AND, GroupCond = [.. things.Select(thing => InState(thing, Thing.Done))] };

    public static DungeonTileCondition Equal(string variable, int value) =>
        new() { OperatorType = ComparisonOperatorType.INT_EQ, VariableName = variable, IntValue = value };

    public static string Joined(params string[] keys) => string.Join(';', keys.Select(key => Require.Text(key)));
}
