using Engine;
using Engine.Time;

/// <summary>
/// The source tile carries the role over the layer String0 to a listed cell: the first that it can reach, or back home when it stands
/// elsewhere; with Script "Random" any. It is removed afterwards unless String2 says otherwise.
/// </summary>
public sealed class DungeonTileAction_CarryRoleToRandomDest : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (evt.Script is not (null or "" or "FirstValid" or "Random"))
            return true;
        if (execContext.MapManager.GetTileMapByName(evt.String0) is not { } grid || evt.TargetPosList.Count == 0)
            return false;

        foreach (CellPos destination in Destinations(sourceTile.Main, evt))
        {
            List<CellPos> path = grid.FindPathBetween(sourceTile.Pos, destination, ignoreRoot: false);
            if (path.Count < 2 || path[^1] != destination)
                continue;

            bool removeAfterComplete = evt.String2 is null or "" or RemoveAfterComplete;
            int direction = grid.GetDirectionInt(execContext.RoleController.CurrentCellPos, sourceTile.Pos);
            execContext.MapManager.CarryRoleAndWalkTo(
                sourceTile, path, evt, cameraFollow: evt.Long0 == 1, removeAfterComplete, hideRoleOnDrifting: true, direction);
            return true;
        }

        DungeonMapController.ShowCanNotReachTips("DungeonGaming.CarryRoleToDest.NoValidPath");
        return false;
    }

    private static List<CellPos> Destinations(DungeonTile carrier, DungeonTileEvent evt)
    {
        if (evt.Script == "Random")
            return [evt.TargetPosList[new RandomSource(GameClock.Frame).Range(0, evt.TargetPosList.Count)]];
        return carrier.Pos != carrier.SourcePos ? [carrier.SourcePos] : evt.TargetPosList;
    }
}
