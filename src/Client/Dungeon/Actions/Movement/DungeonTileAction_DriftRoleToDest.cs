/// <summary>
/// The source tile, next to the role, carries it straight on over walkable cells (Long0 is 1) or blocked ones, to the first that is
/// otherwise. The camera follows if Long1 is 1.
/// </summary>
public sealed class DungeonTileAction_DriftRoleToDest : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (evt.Script is not (null or "" or "AngularDirectionDrifting"))
            return true;

        CellPos role = execContext.RoleController.CurrentCellPos;
        List<CellPos> path = [];
        if (SelectedGrid(execContext, evt) is not { } grid
            || !grid.Drift(role, sourceTile.Pos, path, positive: evt.Long0 == 1, 0, addLastPos: true, checkCarrierPosValid: false))
        {
            return false;
        }

        execContext.MapManager.CarryRoleAndDriftTo(
            sourceTile, path, evt, cameraFollow: evt.Long1 == 1, evt.String2 == RemoveAfterComplete, hideRoleOnDrifting: false,
            grid.GetDirectionInt(role, sourceTile.Pos));
        return true;
    }
}
