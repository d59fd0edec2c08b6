/// <summary>Tells the whole map that a tile has moved.</summary>
public sealed class DungeonTileAction_TilePosChangeTrigger : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.EventManager.TriggerEvent(DungeonTileTriggerType.TILE_POS_CHANGE);
        return true;
    }
}
