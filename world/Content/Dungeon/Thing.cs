using static DungeonTileTriggerType;

namespace Velquin.Content.Dungeon;

/// <summary>Something on a cell of a floor. It begins in state 0, and has triggers for each of its states.</summary>
[Helper]
internal sealed class Thing(string kind, CellPos cell, Action<Look> look)
{
    /// <summary>The state of what has been lit, opened, used or beaten.</summary>
    public const int Done = 1;

    public string Kind => kind;

    public CellPos Cell => cell;

    public Action<Look> Look => look;

    /// <summary>What lies on the ground, on that cell, and follows the thing's state and cues.</summary>
    public (CellPos Cell, Action<Look> Look)? Trace { get; init; }

    public List<(int State, DungeonTileTrigger Trigger)> Triggers { get; } = [];

    /// <summary>Whether it lies on the ground, below whoever stands there.</summary>
    public bool IsFlat { get; init; }

    /// <summary>Whether its cell is blocked at first.</summary>
    public bool Blocks { get; init; } = true;

    /// <summary>Adds to its tile what only its kind has.</summary>
    public Action<DungeonTile>? Fitting { get; init; }

    public Thing On(int state, DungeonTileTriggerType type, DungeonTileCondition? condition, params DungeonTileEvent[] steps)
    {
        Triggers.Add((state, new DungeonTileTrigger { TriggerType = type, Condition = condition, Events = steps }));
        return this;
    }

    /// <summary>When the thing was tapped and the walker has come up to it.</summary>
    public Thing OnTouch(int state, params DungeonTileEvent[] steps) =>
        On(state, ROLE_REACH_NEAREST_NODE, Steps.Beside(), [EffectSteps.Touch(), .. steps]);

    /// <summary>When the player has given that answer, counted from 1, to <see cref="Steps.Ask"/>.</summary>
    public Thing OnAnswer(int answer, params DungeonTileEvent[] steps) =>
        On(0, TILE_EVENT_END, Steps.Equal(DungeonMapCommonVariableNames.CURRENT_OPTION_SELECT_RESULT, answer), steps);

    /// <summary>
    /// Whenever the condition holds in that state. It is also looked at when the floor opens, so that a visit which ended between a cause
    /// and its effect loses nothing.
    /// </summary>
    public Thing Whenever(int state, DungeonTileCondition? condition, params DungeonTileEvent[] steps) =>
        On(state, MAP_INIT, condition, steps)
            .On(state, RUNTIME_VALUE_CHANGE, condition, steps)
            .On(state, TILE_POS_CHANGE, condition, steps);

    /// <summary>The cell can be walked on while the thing is done, and only then.</summary>
    public Thing OpenWhenDone() => Whenever(0, null, Steps.OwnCell(walkable: false)).Whenever(Done, null, Steps.OwnCell(walkable: true));
}
