/// <summary>Runs the animator script String1 on the selected tiles.</summary>
public sealed class DungeonTileAction_SetAnimatorVariable : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        // An unknown Script selects no cells, and the action still returns true. A split list is
        // taken whole here, so its left and right parts get the same String1.
        List<CellPos> cells = evt.Script switch
        {
            null or "" or "Change" => SelectedCells(sourceTile, evt),
            Split => evt.TargetPosList,
            _ => [],
        };
        foreach (CellPos cell in cells)
            DoSetAnimatorVariable(execContext, cell, evt.String1);
        return true;
    }

    /// <summary>
    /// A cell without a tile is passed over, so a list may name cells that are empty.
    /// </summary>
    private static void DoSetAnimatorVariable(DungeonTileActionExecContext execContext, CellPos pos, string aniScript) =>
        execContext.EventManager.GetTileByPos(pos)?.SetAnimatorVariable(aniScript);
}
