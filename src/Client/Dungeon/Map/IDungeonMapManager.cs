using Engine.Scene;

/// <summary>
/// A map's tiles, navigation layers and movements. A movement returns at once and plays over the next frames, during which the map
/// takes no taps; it may change the path that it was given.
/// </summary>
public interface IDungeonMapManager
{
    /// <summary>
    /// Puts a tile in the place of another or on a cell without any, or only removes the old one. The removal is saved, the new tile is not.
    /// </summary>
    void ReplaceTile(CellPos pos, DungeonTile? oldTile, DungeonTile? newTile);

    /// <param name="navLayerName">Empty for the default layer.</param>
    void ChangeNavLayerState(string? navLayerName, CellPos pos, bool walkable);

    /// <summary>A tile walks along a path by itself.</summary>
    void MoveTileToDestByPath(
        DungeonTile sourceTile, List<CellPos> resultPath, float unitTime, bool cameraFollow, bool removeAfterComplete, Action? onComplete);

    /// <summary>The role jumps onto a tile, rides it to the last cell but one, and jumps off onto the last.</summary>
    void CarryRoleAndDriftTo(
        DungeonTile sourceTile, List<CellPos> resultPath, DungeonTileEvent evt,
        bool cameraFollow, bool removeAfterComplete, bool hideRoleOnDrifting, int direction);

    /// <inheritdoc cref="CarryRoleAndDriftTo"/>
    void CarryRoleAndWalkTo(
        DungeonTile sourceTile, List<CellPos> resultPath, DungeonTileEvent evt,
        bool cameraFollow, bool removeAfterComplete, bool hideRoleOnDrifting, int direction);

    /// <summary>The role pushes a tile to the end of a path and stops one cell behind it. The tile takes its walkability along.</summary>
    void PushCellToDest(
        GTileMap tileMap, string? mapName, DungeonTile sourceTile, List<CellPos> resultPath, DungeonTileEvent evt,
        bool cameraFollow, bool removeAfterComplete, bool hideRoleOnDrifting, int direction);

    /// <summary>The object of the tile's root animator flies the role to a cell. Without one the role is there at once.</summary>
    void CarryRoleAndFlyToDest(
        DungeonTile sourceTile, CellPos sourcePos, CellPos destPos, DungeonTileEvent evt,
        bool cameraFollow, bool hideAfterComplete, bool hideRoleOnDrifting, float time, float fadeOutTime);

    /// <summary>The same for the tile at <paramref name="sourcePos"/>, which takes its walkability along.</summary>
    /// <param name="hideRoleOnDrifting">Hides the carried tile.</param>
    void CarryTileAndFlyToDest(
        DungeonTile sourceTile, CellPos sourcePos, CellPos destPos, DungeonTileEvent evt,
        bool cameraFollow, bool hideAfterComplete, bool hideRoleOnDrifting, float time, float waitTime);

    /// <summary>A copy of the tile's child "Bullet" flies along a path and removes the first target on it.</summary>
    /// <param name="clearMode">1 hits tiles, 2 hits NPCs, 3 both.</param>
    /// <param name="clearTag">When given, a target's tags must be empty or hold this one.</param>
    void LaunchBulletAndClear(
        DungeonTile sourceTile, List<CellPos> resultPath, DungeonTileEvent evt, long clearMode, string? clearTag, bool cameraFollow);

    /// <param name="navMapScheme">Empty for the default layer.</param>
    GTileMap? GetTileMapByName(string? navMapScheme);

    /// <summary>Walks the role onto a cell or next to it, or tells the player that there is no way.</summary>
    void NavigateRoleToCell(CellPos cellPos, Action? callback);

    void NavigateRoleByPath(bool canArrive, bool isNeighbor, CellPos cellPos, List<CellPos>? movePaths, Action? onMoveEndCallBack);

    /// <summary>Gives a tile another cell at once. Saving the move is up to the caller.</summary>
    void MoveTile(DungeonTile tile, CellPos newPos, bool resetTransform);

    /// <summary>Reads false also while a movement plays; what is written meanwhile holds after it.</summary>
    bool ClickEnabled { get; set; }

    /// <summary>The parent of the role and of whatever else moves.</summary>
    Transform? DynamicObjectRoot { get; }

    AutoSetSortingOrderByYOffset? SortingOrderScript { get; }

    int GetFogDispelRadius();
}
