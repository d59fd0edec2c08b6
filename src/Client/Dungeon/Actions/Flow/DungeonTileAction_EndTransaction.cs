/// <summary>Ends a transaction and saves the progress.</summary>
public sealed class DungeonTileAction_EndTransaction : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.ExtraDataManager.EndTransaction();
        return true;
    }
}
