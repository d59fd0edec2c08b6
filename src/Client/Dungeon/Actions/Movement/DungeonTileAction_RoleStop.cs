/// <summary>Ends the role's walk.</summary>
public sealed class DungeonTileAction_RoleStop : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        // Script and the other fields of the event play no part, and the result is true
        // regardless.
        execContext.RoleController.StopRoleMarching();
        return true;
    }
}
