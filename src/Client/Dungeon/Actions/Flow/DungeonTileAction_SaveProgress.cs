/// <summary>Sends the progress now.</summary>
public sealed class DungeonTileAction_SaveProgress : DungeonTileActionBase
{
    /// <summary>
    /// Asks the data manager for a sync and answers true, so the following events of the list run.
    /// </summary>
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.ExtraDataManager.CheckTransactionSyncChangeToServer(sync: true);
        return true;
    }
}
