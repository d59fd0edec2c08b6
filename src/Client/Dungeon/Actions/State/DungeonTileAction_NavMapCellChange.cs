/// <summary>
/// Opens the selected cells of the layer String1 if Long0 is 1, or closes them. Of a split list it opens the left part if Long1 is 1, or
/// the right one, and closes the other.
/// </summary>
public sealed class DungeonTileAction_NavMapCellChange : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (evt.Script is null or "" or "Change")
        {
            foreach (CellPos cell in SelectedCells(sourceTile, evt))
                execContext.MapManager.ChangeNavLayerState(evt.String1, cell, evt.Long0 == 1);
        }
        else if (evt.Script == Split)
        {
            foreach ((CellPos cell, bool isLeft) in SplitCells(execContext, evt))
                execContext.MapManager.ChangeNavLayerState(evt.String1, cell, isLeft == (evt.Long1 == 1));
        }
        return true;
    }
}
