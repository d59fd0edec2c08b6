/// <summary>Where the walker is bound, and how he would get somewhere.</summary>
internal static class WalkerPaths
{
    /// <summary>His cell, or during a hop the one that he is entering.</summary>
    public static CellPos NextCell(this DungeonTileActionExecContext map) =>
        ((DungeonMapRoleController)map.RoleController).CurrentCellPosToPathFinding;

    public static List<CellPos> WayTo(this DungeonTileActionExecContext map, CellPos cell)
    {
        CellPos from = map.NextCell();
        return map.NavMapDefault.FindPath(from.x, from.y, cell.x, cell.y, ignoreRoot: true);
    }
}
