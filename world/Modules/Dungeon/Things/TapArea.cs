using static DungeonMapCommonVariableNames;

/// <summary>Takes taps on the part of a thing that rises above its cell, which would otherwise reach the cell behind.</summary>
public sealed class TapArea : ScriptComponent, IPointerClick
{
    public DungeonTile tile = null!;

    public void PointerClick(PointerEvent pointer)
    {
        DungeonMapController map = this.GetAbove<DungeonMapController>()!;
        if (pointer.IsDragging || !map.ClickEnabled || map.MapCamera.IsCameraAnimating())
            return;

        DungeonTileActionExecContext context = map.EventExecContext;
        bool canArrive = context.NavMapDefault.IsPathReachable(context.WayTo(tile.Pos), tile.Pos.x, tile.Pos.y, areaRadius: 1);
        map.PushIntValue(TARGET_TILE_COORD_X, tile.Pos.x);
        map.PushIntValue(TARGET_TILE_COORD_Y, tile.Pos.y);
        map.PushIntValue(TARGET_TILE_CAN_ARRIVE, canArrive ? 1 : 0);
        map.NavigateRoleToCell(tile.Pos, null);
        map.OnCellTapped.Invoke(tile.Pos);
    }
}
