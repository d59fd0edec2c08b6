/// <summary>
/// Puts the selected tiles into the state Long0, with the change script String1. A split list gets the tens of Long1 on the left and its
/// ones on the right.
/// </summary>
public sealed class DungeonTileAction_ChangeTileState : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (evt.Script is null or "" or "Change")
        {
            foreach (CellPos cell in SelectedCells(sourceTile, evt))
                execContext.EventManager.ChangeTileState(cell, (int)evt.Long0, evt.String1);
        }
        else if (evt.Script == Split)
        {
            foreach ((CellPos cell, bool isLeft) in SplitCells(execContext, evt))
                execContext.EventManager.ChangeTileState(cell, (int)(isLeft ? evt.Long1 / 10 : evt.Long1 % 10), evt.String1);
        }
        return true;
    }
}
