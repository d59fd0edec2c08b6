/// <summary>
/// The role pushes the source tile straight on, at most Long0 cells if that is above 0. It slides over walkable cells if the ones of
/// Long1 are 1, else over blocked ones; the camera follows if the tens are 1.
/// </summary>
public sealed class DungeonTileAction_PushTileToDest : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (evt.Script is not (null or "" or "AngularDirectionDrifting"))
            return true;

        CellPos role = execContext.RoleController.CurrentCellPos;
        bool overWalkable = evt.Long1 % 10 == 1;
        bool cameraFollow = evt.Long1 / 10 % 10 == 1;
        List<CellPos> path = [];
        if (SelectedGrid(execContext, evt) is not { } grid
            || !grid.Drift(role, sourceTile.Pos, path, overWalkable, (int)evt.Long0, addLastPos: false, checkCarrierPosValid: false))
        {
            return false;
        }

        execContext.MapManager.PushCellToDest(
            grid, evt.String1, sourceTile, path, evt, cameraFollow, evt.String2 == RemoveAfterComplete, hideRoleOnDrifting: false,
            grid.GetDirectionInt(role, sourceTile.Pos));
        return true;
    }
}
