/*
 * Sets up the tiles of a loaded map and then lets callers find, move, replace and change them by
 * cell. InitFullTiles prepares the tiles, drops foreground tiles whose saved state is negative,
 * and only then enters the remaining ones in _tileIndex. GetTileByPos reads that index, while
 * ReplaceTile, MoveTile and ChangeTileState write to it. A pass over the tiles may be running
 * meanwhile, so cells that were vacated or newly need visits wait in the index until
 * RefineTileDic. Replacing and changing a tile also save its state; moving does not.
 */
using System.Numerics;
using Engine.Scene;
using Engine.TileMaps;

// The tiles: set up, found, moved, replaced and changed.
public partial class DungeonMapController
{
    /// <summary>
    /// ReplaceTile saves this value, and InitForeground takes any state below 0 as removed.
    /// </summary>
    private const int RemovedState = -1;

    /// <summary>Lifts each column a hair, so that the tiles of one row have an order.</summary>
    private const float ColumnLift = 0.00001f;

    // Scripts know these by their names. Only the index uses them, which says what they hold.
    private readonly OrderedDictionary<CellPos, DungeonTile> _dungeonTilesDic = [];
    /// <summary>
    /// Not a copy of the tiles: the constructor hands it to the index as its pending changes.
    /// </summary>
    private readonly OrderedDictionary<CellPos, bool> _dungeonTilesDicBackup = [];
    private readonly OrderedDictionary<CellPos, bool> _dungeonTilesTriggersDic = [];
    /// <summary>
    /// Overrides _dungeonTilesTriggersDic at once, even for a running pass, and is merged into it
    /// by RefineTileDic.
    /// </summary>
    private readonly OrderedDictionary<CellPos, bool> _dungeonTilesTriggersDicBackup = [];
    private readonly List<CellPos> _eventTriggerKeysCache = [];
    private readonly TileIndex _tileIndex;

    private readonly OrderedDictionary<string, DungeonNpcEntity> _dungeonNpcEntities = [];
    private DungeonTile? _roleInitTile;

    /// <summary>
    /// Null also where an entry is only left over. After a move from (2,3) to (2,4) the entry under
    /// (2,3) remains until RefineTileDic, but its tile's Pos is (2,4), so (2,3) already counts as
    /// empty.
    /// </summary>
    public DungeonTile? GetTileByPos(CellPos cellPos) => _tileIndex.At(cellPos);

    public void ReplaceTile(CellPos pos, DungeonTile? oldTile, DungeonTile? newTile)
    {
        if (oldTile is not null && ReferenceEquals(oldTile, newTile))
            return;

        KillLastSinkTween(complete: true);
        // Must come before PutInPlace: it marks whatever tile is entered under the cell, and would
        // otherwise mark the new one and end its visits.
        _tileIndex.Remove(pos);
        if (newTile != null)
            PutInPlace(pos, oldTile, newTile);
        if (oldTile is null)
            return;

        if (oldTile.IsMain)
        {
            // The index marks only a tile that it holds. During InitForeground the tiles are not
            // entered yet, and this flag is what keeps the destroyed one out of the last step of
            // InitFullTiles.
            oldTile.__removed = true;
            Destroy(oldTile.Owner);
        }
        else
        {
            // Given a variant, all variants of its main tile go, while the main tile's own object
            // stays.
            oldTile.Main.SubTiles.ForEach(variant => Destroy(variant?.Owner));
        }
        oldTile.Main.SaveState(_clientExtraDataChangeManager, RemovedState);
    }

    public void MoveTile(DungeonTile tile, CellPos newPos, bool resetTransform)
    {
        if (tile is not { IsOnMap: true })
            return;

        // The end of a dip would put the picture back on the old cell.
        KillLastSinkTween(complete: true);
        // The index holds main tiles, so moving a variant moves the whole tile.
        tile = tile.Main;
        if (resetTransform)
            tile.Transform.LocalPosition = _roleController.GetLocalPositionByCellPos(newPos);
        _tileIndex.Move(tile, newPos);
        // Comes after the move, because the check looks the tile up by its new cell.
        if (_mapWarFogManager?.IsCellHasState(newPos) == true)
            CheckInvisibleObjsOnMasking(newPos, _mapWarFogManager.GetWarFogCellState(newPos));
    }

    /// <summary>Applies the pending changes of the index.</summary>
    public void RefineTileDic() => _tileIndex.ApplyPending();

    /// <summary>Has a tile whose parts have changed sorted anew.</summary>
    public void DoAfterTileChanged(DungeonTile? tile)
    {
        if (tile == null)
            return;
        _sortingOrderScript?.RemoveObject(tile.Owner);
        _sortingOrderScript?.AddObject(tile.Owner);
    }

    /// <summary>Shows or hides what the tile of a cell keeps out of the fog.</summary>
    public void CheckInvisibleObjsOnMasking(CellPos pos, bool cleared) =>
        GetTileByPos(pos)?.CheckInvisibleObjsOnMasking(cleared, shown => _sortingOrderScript?.AddObject(shown));

    public void ChangeTileState(CellPos pos, int state, string? changeScript)
    {
        if (GetTileByPos(pos) is not { } tile)
            return;
        tile.InitTileState(state, playEnterState: true, changeScript);
        tile.SaveState(_clientExtraDataChangeManager, state);
        // The new state may bring triggers to a cell that passes did not visit so far.
        if (state >= 0)
            _tileIndex.VisitLater(pos);
    }

    public void SetAnimatorVariable(CellPos pos, string? animatorScript) => GetTileByPos(pos)?.SetAnimatorVariable(animatorScript);

    public void SetRootAnimatorInteger(CellPos pos, string varName, int value) => GetTileByPos(pos)?.SetRootAnimatorInteger(varName, value);

    public void SetRootAnimatorBool(CellPos pos, string varName, bool value) => GetTileByPos(pos)?.SetRootAnimatorBool(varName, value);

    public void SetRootAnimatorFloat(CellPos pos, string varName, float value) => GetTileByPos(pos)?.SetRootAnimatorFloat(varName, value);

    public void SetRootAnimatorTrigger(CellPos pos, string varName) => GetTileByPos(pos)?.SetRootAnimatorTrigger(varName);

    private static string ComposeEntitiesId(DungeonNpcEntity entity) => $"{entity.EntityType}.{entity.EntityId}";

    private static void InitObjectLayer(Transform root) => DungeonMapUtil.SortCanvasesAlone(root.Owner);

    private static void InitTilePos(DungeonTile tile)
    {
        // A default position counts as unset. The tile's own name is tried first, then its
        // parent's.
        if (tile.Pos == default)
            tile.Pos = CellPos.FromObjectName(tile.Name) ?? CellPos.FromObjectName(tile.Transform.Parent?.Name) ?? default;
        // Saved states are looked up by SourcePos, so it needs the Pos settled above.
        if (tile.SourcePos == default)
            tile.SourcePos = tile.Pos;
    }

    private void InitFullTiles(DungeonMapAssetsHolder holder)
    {
        InitObjectLayer(holder.MapRoot!);
        DungeonTile[] tiles = holder.MapRoot!.GetAllBelow<DungeonTile>(inactive: true);
        foreach (DungeonTile tile in tiles)
        {
            InitTilePos(tile);
            InitTile(tile);
        }
        foreach (DungeonTile? tile in holder.VirtualTiles)
            tile?.Init();
        foreach (TileLayer layer in holder.ForegroundLayers)
            InitForeground(layer);
        // Runs last, so that tiles removed by InitForeground are left out.
        foreach (DungeonTile tile in tiles.Where(tile => tile.IsOnMap))
            PutOnMap(tile);
    }

    private void InitTile(DungeonTile tile)
    {
        tile.Init();
        foreach (DungeonTile? variant in tile.SubTiles)
        {
            if (variant == null)
            {
                Debug.LogError($"null child tile:[{_dungeonId}].{tile.Pos}");
                // The empty slot stays in SubTiles, so other loops over it must expect null too.
                continue;
            }
            variant.__parent = tile;
            variant.Init();
        }
    }

    private void InitForeground(TileLayer layer)
    {
        foreach (DungeonTile tile in layer.GetAllBelow<DungeonTile>(inactive: true))
        {
            if (tile.IsMain && FindTileState(tile.SourcePos) < 0)
                ReplaceTile(tile.Pos, tile, null);
        }
        foreach (DungeonNpcEntity entity in layer.GetAllBelow<DungeonNpcEntity>(inactive: true))
        {
            // An entity without a tile is kept; only one whose tile is off the map is left out.
            if (entity.Tile?.IsOnMap != false)
                _dungeonNpcEntities[ComposeEntitiesId(entity)] = entity;
        }
    }

    private void PutOnMap(DungeonTile tile)
    {
        DungeonMapUtil.PutOnGameLayer(tile.Owner);
        // Adds to the position, so it may run only once per tile: at x = 12 it lifts by 0.00012.
        tile.Transform.LocalPosition += Vector3.UnitY * tile.Pos.x * ColumnLift;
        if (!tile.IsMain)
            return;

        tile.StandOn(tile.Pos);
        tile.InitTileState(FindTileState(tile.SourcePos), playEnterState: false, "");
        // Hidden only; the tile can still be entered in the index below and found by its cell.
        if (tile.InitInvisible)
            tile.Owner.Active = false;
        if (tile.Get<DungeonTileFlagStore>() is { Type: DungeonTileFlagStoreType.ROLE_INIT })
            _roleInitTile = tile;
        // Tiles with another flag are shown but cannot be found by cell. Of two tiles on one cell,
        // the later one takes the entry.
        if (tile.TypeFlag == 0)
            _tileIndex.Add(tile);
    }

    /// <param name="oldTile">Null on an empty cell, such as one whose tile was converted in a former visit.</param>
    private void PutInPlace(CellPos pos, DungeonTile? oldTile, DungeonTile newTile)
    {
        if (oldTile?.Main.Transform is { } old)
        {
            // The old tile is destroyed only after this method, so its transform can still be
            // copied. The parent comes first, as the local values are relative to it.
            newTile.Transform.SetParent(old.Parent, keepWorld: false);
            newTile.Transform.LocalScale = old.LocalScale;
            newTile.Transform.LocalRotation = old.LocalRotation;
            newTile.Transform.LocalPosition = old.LocalPosition;
        }
        else
        {
            newTile.Transform.SetParent(DynamicObjectRoot, keepWorld: false);
            newTile.Transform.LocalPosition = _roleController.GetLocalPositionByCellPos(pos);
        }

        // Finds the entry by the tile's present Pos, so it must precede StandOn.
        _tileIndex.Vacate(newTile);
        newTile.StandOn(oldTile?.Pos ?? pos);
        newTile.__removed = false;
        newTile.IsConverted = true;
        if (newTile.SourcePos == default)
            newTile.SourcePos = oldTile?.Main.SourcePos ?? pos;
        // A tile that already has a state keeps it; a fresh one starts in state 0 without playing
        // its entry.
        if (newTile.Current == null)
        {
            InitTile(newTile);
            newTile.InitTileState(0, playEnterState: false, "");
        }

        // With triggers, this undoes the end of visits set by Remove, so a running pass that has
        // yet to reach the cell visits the new tile.
        _tileIndex.Put(newTile, pos);
        DungeonMapUtil.AutoSetMapObjectLayer(newTile.Owner);
        newTile.Owner.Active = true;
        _sortingOrderScript?.AddObject(newTile.Owner);
        // Comes last, when the new tile is entered, active and sorted; the old one is not
        // destroyed yet.
        TriggerCellEvent(newTile, DungeonTileTriggerType.TILE_CREATE);
    }
}
