/// <summary>What actions and script functions reach the map through. A map has one, and fills it while it starts.</summary>
public class DungeonTileActionExecContext
{
    public IDungeonMapEventManager EventManager = null!;
    public IDungeonMapManager MapManager = null!;
    public AutoSetSortingOrderByYOffset SortingOrderScript = null!;
    public DungeonMapAssetsHolder MapAssets = null!;
    public IDungeonMapRtFunctionManager RtFunctionManager = null!;
    public IDungeonMapRoleController RoleController = null!;
    public IDungeonMapCamera MapCamera = null!;
    public IDungeonMapWarFogManager WarFogManager = null!;
    public IDungeonMapClientExtraDataChangeManager ExtraDataManager = null!;
    public GTileMap NavMapDefault = null!;

    /// <summary>Skips the remaining triggers of the current tile. The running list of events goes on to its end.</summary>
    public bool ExecStopped { get; set; }

    /// <summary>Skips the remaining tiles of the current map-wide pass.</summary>
    public bool TurnExecStopped { get; set; }

    /// <summary>The map is gone; for scripts that come back from a dialogue or a battle.</summary>
    public bool Destroyed { get; set; }

    /// <summary>Where tiles on the move will stand. These cells count as taken, once for each entry.</summary>
    internal List<CellPos> LandingCells { get; } = [];
}
