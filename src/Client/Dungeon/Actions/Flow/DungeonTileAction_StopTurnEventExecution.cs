/// <summary>Skips the remaining tiles of a map-wide pass.</summary>
public sealed class DungeonTileAction_StopTurnEventExecution : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.TurnExecStopped = true;
        return true;
    }
}
