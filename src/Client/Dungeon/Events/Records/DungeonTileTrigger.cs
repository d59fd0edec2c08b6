using Engine;

/// <summary>What a tile does when something happens: if the condition holds, its events run in order.</summary>
[Authored]
public class DungeonTileTrigger
{
    public DungeonTileTriggerType TriggerType;

    /// <summary>Null counts as true.</summary>
    public DungeonTileCondition? Condition;

    public DungeonTileEvent[] Events = [];
}
