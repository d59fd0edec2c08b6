/// <summary>Saves the progress, and marks no point as one to keep until the transaction ends.</summary>
public sealed class DungeonTileAction_StartTransaction : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.ExtraDataManager.StartTransaction();
        return true;
    }
}
