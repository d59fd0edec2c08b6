/// <summary>
/// Moves something to the first free cell of the list, at once or with Script "Fly". String0 says what: "[Role]", "[Self]", the tile on
/// TargetPos0, or with "[Auto]" the role if that stands there. "[SelfPatrolNext]" takes the list as a round, and moves the source tile
/// one cell on.
/// </summary>
public sealed class DungeonTileAction_ChangeTilePos : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        bool isRoleOnTarget = execContext.RoleController.CurrentCellPos == evt.TargetPos0;
        if (evt.String0 == "[Role]" || (evt.String0 == "[Auto]" && isRoleOnTarget))
        {
            execContext.RoleController.StopRoleMarching();
            if (FirstFree(execContext, evt.TargetPosList) is { } cell)
                MoveRole(execContext, sourceTile, evt, cell);
        }
        else if (evt.String0 == "[SelfPatrolNext]")
        {
            List<CellPos> round = evt.TargetPosList;
            int here = round.IndexOf(sourceTile.Pos);
            if (here >= 0 && round.Count > 1 && FirstFree(execContext, [round[(here + 1) % round.Count]]) is { } next)
                MoveTile(execContext, sourceTile, evt, sourceTile.Main, next, cameraFollow: evt.Long0 == 1);
        }
        else if (execContext.EventManager.GetTileByPos(evt.String0 == Self ? sourceTile.Pos : evt.TargetPos0) is { } tile
            && FirstFree(execContext, evt.TargetPosList) is { } cell)
        {
            MoveTile(execContext, sourceTile, evt, tile, cell, cameraFollow: true);
        }
        return true;
    }

    private static CellPos? FirstFree(DungeonTileActionExecContext execContext, List<CellPos> cells)
    {
        int free = cells.FindIndex(IsFree);
        return free < 0 ? null : cells[free];

        bool IsFree(CellPos cell) => execContext.EventManager.GetTileByPos(cell) == null && !execContext.LandingCells.Contains(cell);
    }

    private static void MoveTile(
        DungeonTileActionExecContext execContext, DungeonTile carrier, DungeonTileEvent evt,
        DungeonTile tile, CellPos cell, bool cameraFollow)
    {
        if (evt.Script is null or "" or "Directly")
        {
            execContext.MapManager.MoveTile(tile, cell, resetTransform: true);
            tile.SavePos(execContext.ExtraDataManager);
        }
        else if (evt.Script == "Fly")
        {
            execContext.MapManager.CarryTileAndFlyToDest(
                carrier, tile.Pos, cell, evt, cameraFollow, hideAfterComplete: true, hideRoleOnDrifting: true, evt.Float0, evt.Float1);
        }
    }
}
