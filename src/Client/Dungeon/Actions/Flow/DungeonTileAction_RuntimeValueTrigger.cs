/// <summary>Tells the whole map that variables have changed.</summary>
public sealed class DungeonTileAction_RuntimeValueTrigger : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.EventManager.TriggerEvent(DungeonTileTriggerType.RUNTIME_VALUE_CHANGE);
        return true;
    }
}
