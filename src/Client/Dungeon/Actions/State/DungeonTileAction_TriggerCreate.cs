/*
 * Turns the JSON text in Script into one trigger and passes it to the event manager for each cell
 * in the event's TargetPosList. ReadTrigger builds it from the top down, with ReadCondition for
 * the optional condition and ReadEvent for each event. The TargetPosList inside the JSON is a
 * different list: it holds the cells that the new events will act on.
 */
using System.Text.Json.Nodes;
using static JsonUtils;

/// <summary>
/// Gives the listed tiles the trigger that Script describes in JSON, for this visit; with Long0 1 only those that have none of its type.
/// </summary>
public sealed class DungeonTileAction_TriggerCreate : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (string.IsNullOrEmpty(evt.Script))
            return true;

        // The trigger is built before the loop, so a type name that Enum.Parse rejects raises
        // before any cell has been given a trigger.
        DungeonTileTrigger trigger = ReadTrigger(Parse(evt.Script));
        foreach (CellPos cell in evt.TargetPosList)
            execContext.EventManager.CreateNewTriggerAt(cell, trigger, unique: evt.Long0 == 1);
        return true;
    }

    private static DungeonTileTrigger ReadTrigger(JsonNode? json)
    {
        CellPos[] cells = [.. GetArray(json, "TargetPosList").Where(cell => cell is not null).Select(ReadCell)];
        // TriggerType is required, as Enum.Parse raises on the empty text that Text puts for a
        // missing one.
        return new DungeonTileTrigger
        {
            TriggerType = Enum.Parse<DungeonTileTriggerType>(Text(json, "TriggerType")),
            Condition = GetJson(json, "Condition") is { } condition ? ReadCondition(condition) : null,
            Events = [.. GetArray(json, "Events").Select(evt => ReadEvent(evt, cells))],
        };
    }

    private static DungeonTileCondition ReadCondition(JsonNode json) => new()
    {
        VariableName = Text(json, "VariableName"),
        StringValue = Text(json, "StringValue"),
        IntValue = GetInt(json, "IntValue"),
        FloatValue = GetFloat(json, "FloatValue"),
        OperatorType = (ComparisonOperatorType)GetInt(json, "OperatorType"),
    };

    /// <summary>
    /// Each event gets its own copy of the shared cells, so a change to one event's list leaves the
    /// others alone.
    /// </summary>
    private static DungeonTileEvent ReadEvent(JsonNode? json, CellPos[] cells) => new()
    {
        EventType = Enum.Parse<DungeonTileEventType>(GetString(json, "EventType", nameof(DungeonTileEventType.NONE))!),
        Script = Text(json, "Script"),
        String0 = Text(json, "String0"),
        String1 = Text(json, "String1"),
        String2 = Text(json, "String2"),
        Long0 = GetLong(json, "Long0"),
        Long1 = GetLong(json, "Long1"),
        Float0 = GetFloat(json, "Float0"),
        Float1 = GetFloat(json, "Float1"),
        TargetPos0 = ReadCell(GetJson(json, "TargetPos0")),
        TargetPosList = [.. cells],
    };

    private static CellPos ReadCell(JsonNode? json) => new(GetInt(json, "x"), GetInt(json, "y"));

    private static string Text(JsonNode? json, string key) => GetString(json, key) ?? "";
}
