/// <summary>
/// The source tile shoots: straight through its neighbour TargetPos0, or with Script "TraceMissile" along a path to that cell. Long0 and
/// String2 say what is hit; the camera follows if Long1 is 1.
/// </summary>
public sealed class DungeonTileAction_Bullet : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (SelectedGrid(execContext, evt) is not { } grid)
            return false;

        List<CellPos> path = [];
        if (evt.Script is null or "" or "Archer")
        {
            if (!grid.Drift(sourceTile.Pos, evt.TargetPos0, path, positive: true, 0, addLastPos: true, checkCarrierPosValid: false))
                return false;
        }
        else if (evt.Script == "TraceMissile")
        {
            path = grid.FindPathBetween(sourceTile.Pos, evt.TargetPos0, ignoreRoot: true);
            if (path.Count == 0)
                return false;
        }

        bool cameraFollow = evt.Long1 == 1;
        if (path.Count > 1)
            execContext.MapManager.LaunchBulletAndClear(sourceTile, path, evt, clearMode: evt.Long0, clearTag: evt.String2, cameraFollow);
        return true;
    }
}
