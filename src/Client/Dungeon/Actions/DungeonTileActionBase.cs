/// <summary>What one type of event does. An action keeps nothing: a new one is made for every event that runs.</summary>
public class DungeonTileActionBase
{
    /// <summary>Before the name of the variable that gets the result of a calculation.</summary>
    public const string PV_PREFIX = "P/";

    /// <summary>Between the text variable that is read and the one that is written.</summary>
    public const string PV_STRING_PREFIX = "->";

    private protected const string Self = "[Self]";
    private protected const string Single = "[Single]";
    private protected const string Split = "SplitListLR";
    private protected const string RemoveAfterComplete = "RemoveAfterComplete";

    /// <summary>Answers whether the following events of the list run.</summary>
    public virtual bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt) => true;

    /// <summary>The cell that String0 selects, if any, and then the listed ones.</summary>
    private protected static List<CellPos> SelectedCells(DungeonTile sourceTile, DungeonTileEvent evt) => evt.String0 switch
    {
        Self => [sourceTile.Pos, .. evt.TargetPosList],
        Single => [evt.TargetPos0, .. evt.TargetPosList],
        _ => evt.TargetPosList,
    };

    /// <summary>
    /// The listed cells in two parts. The left one has as many as Long0 says, or the variable that String0 names; one fewer
    /// when String2 is anything but empty or "LeftInclude".
    /// </summary>
    private protected static IEnumerable<(CellPos Cell, bool IsLeft)> SplitCells(
        DungeonTileActionExecContext execContext, DungeonTileEvent evt)
    {
        long split = string.IsNullOrEmpty(evt.String0) ? evt.Long0 : execContext.EventManager.GetIntValue(evt.String0);
        long leftCount = evt.String2 is null or "" or "LeftInclude" ? split : split - 1;
        return evt.TargetPosList.Select((cell, index) => (cell, index < leftCount));
    }

    /// <summary>The default grid, or with String0 "CustomMap" the one that String1 names.</summary>
    private protected static GTileMap? SelectedGrid(DungeonTileActionExecContext execContext, DungeonTileEvent evt) => evt.String0 switch
    {
        null or "" or "DefaultMap" => execContext.NavMapDefault,
        "CustomMap" => execContext.MapManager.GetTileMapByName(evt.String1),
        _ => null,
    };

    /// <summary>The cells of the fog groups that String0 lists, or the listed cells.</summary>
    private protected static List<CellPos> FogCells(DungeonTileActionExecContext execContext, DungeonTileEvent evt) => evt.Script switch
    {
        null or "" or "[List]" => evt.TargetPosList,
        "[Group]" => [.. evt.String0.Split(';').SelectMany(group => execContext.WarFogManager.GetWarFogGroup(group) ?? [])],
        _ => [],
    };

    /// <summary>The variable that gets the result of a calculation.</summary>
    private protected static string ResultVariable(DungeonTileEvent evt) =>
        evt.String2?.StartsWith(PV_PREFIX, StringComparison.Ordinal) == true ? evt.String2[PV_PREFIX.Length..] : evt.String0;

    /// <summary>Puts the role on a cell: at once, or with Script "Fly" carried by the source tile.</summary>
    private protected static void MoveRole(
        DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt, CellPos cell)
    {
        if (evt.Script is null or "" or "Directly")
        {
            execContext.RoleController.StopRoleMarching();
            execContext.RoleController.MoveToDirectly(cell);
            if (evt.Long0 == 1)
                execContext.MapCamera.WaitFollowRoleOnce();
            execContext.WarFogManager.DoOnRoleWalkThrough(cell);
        }
        else if (evt.Script == "Fly")
        {
            execContext.RoleController.StopRoleMarching();
            execContext.MapManager.CarryRoleAndFlyToDest(
                sourceTile, execContext.RoleController.CurrentCellPos, cell, evt,
                cameraFollow: true, hideAfterComplete: true, hideRoleOnDrifting: true, evt.Float0, evt.Float1);
        }
    }
}
