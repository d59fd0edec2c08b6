/// <summary>Skips the tile's remaining triggers, once this list has run to its end.</summary>
public sealed class DungeonTileAction_StopEventExecution : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.ExecStopped = true;
        return true;
    }
}
