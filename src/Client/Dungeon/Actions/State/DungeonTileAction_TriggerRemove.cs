/// <summary>
/// On the listed cells, and with String0 "[Self]" its own, removes the tile (Script "RemoveObject") or its first trigger of the type
/// Long0 ("RemoveTrigger"; all of them if Long1 is 1).
/// </summary>
public sealed class DungeonTileAction_TriggerRemove : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        var type = (DungeonTileTriggerType)evt.Long0;
        List<CellPos> cells = evt.String0 == Self ? [.. evt.TargetPosList, sourceTile.Pos] : evt.TargetPosList;
        foreach (CellPos cell in cells)
        {
            if (evt.Script == "RemoveObject")
            {
                execContext.EventManager.RemoveTriggerByType(cell, type, removeAll: true);
                execContext.MapManager.ReplaceTile(cell, execContext.EventManager.GetTileByPos(cell), null);
            }
            else if (evt.Script == "RemoveTrigger")
            {
                execContext.EventManager.RemoveTriggerByType(cell, type, removeAll: evt.Long1 == 1);
            }
        }
        return true;
    }
}
