/// <summary>Puts the role on TargetPos0: at once, or with Script "Fly" in a flight of Float0 seconds.</summary>
public sealed class DungeonTileAction_RolePosChange : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        MoveRole(execContext, sourceTile, evt, evt.TargetPos0);
        return true;
    }
}
