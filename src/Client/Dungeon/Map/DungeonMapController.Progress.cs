/*
 * Puts saved progress back into a map and records what changes after. ReadSavedProgress has to run
 * first: it fills _saved, which the restoring methods read. RestoreFromServerData then replays
 * variables, tiles and fog, while a navigation layer replays its walkability from its own load
 * callback. A change to a layer that has no cells yet waits in _changesBeforeLoad for that
 * callback. Restored variables and tiles go through the change manager again, so they replace what
 * tile creation recorded there.
 */
using System.Globalization;
using Engine.TileMaps;
using Pbdef;
using Protocol;
using static DungeonMapUtil;

// The saved progress, and the navigation layers, which get theirs when they have loaded.
public partial class DungeonMapController
{
    private const string MapIdPlaceholder = "#{nav_map_layer}";
    private const string DefaultLayer = "";

    /// <summary>The progress as it was found. The detail's own record changes with every batch.</summary>
    private readonly UserDungeonClientExtraData _saved = new();
    private readonly Dictionary<string, GTileMap> _extraTileMapDic = [];
    /// <summary>
    /// Held with the layer object, so that a callback can pick out its own entries and leave those
    /// of layers still loading.
    /// </summary>
    private readonly List<(GTileMap Layer, CellPos Cell, bool IsWalkable)> _changesBeforeLoad = [];
    /// <summary>
    /// The layer under DefaultLayer, set at the end of LoadNavigationLayers; null when no authored
    /// name comes down to that key.
    /// </summary>
    private GTileMap? _tileMap;

    /// <summary>Sends what has changed since the last batch.</summary>
    public void SaveProgress(bool sync)
    {
        if (IsOpen)
            _clientExtraDataChangeManager.CheckTransactionSyncChangeToServer(sync);
    }

    /// <summary>Sends the whole progress. A map that never got so far as to read it sends nothing.</summary>
    public void SaveProgressOnExit()
    {
        if (IsOpen)
            _clientExtraDataChangeManager.SyncFullDataToServer();
    }

    /// <summary>
    /// A null name means the default layer; a name that was not loaded gives null.
    /// </summary>
    public GTileMap? GetTileMapByName(string? navMapScheme) => _extraTileMapDic.GetValueOrDefault(navMapScheme ?? DefaultLayer);

    public void ChangeNavLayerState(string? navLayerName, CellPos pos, bool walkable)
    {
        // A change for an unknown layer is dropped, neither applied nor recorded.
        if (GetTileMapByName(navLayerName) is not { } layer)
            return;
        if (layer.HasCells)
            ChangeAndRecord(layer, navLayerName ?? DefaultLayer, pos, walkable);
        else
            _changesBeforeLoad.Add((layer, pos, walkable));
    }

    private void ChangeAndRecord(GTileMap layer, string key, CellPos cell, bool walkable)
    {
        bool wasWalkable = layer.IsWalkable(cell);
        layer.SetTileState(cell.x, cell.y, walkable);
        // The cell is read back instead of trusting the request, so only a change that took effect
        // is recorded. Blocking a cell that is already blocked pushes nothing.
        if (layer.IsWalkable(cell) == wasWalkable)
            return;

        if (key == DefaultLayer)
            _clientExtraDataChangeManager.PushNavMapChange(cell, walkable);
        else
            _clientExtraDataChangeManager.PushExtraNavMapChange(key, cell, walkable);
    }

    private void ReadSavedProgress()
    {
        // A missing detail or record becomes an empty one, so a first visit takes the same path as
        // a later one.
        _dataDetail ??= new UserDungeonItemDetailRsp();
        _dataDetail.RecordsInfo ??= new UserDungeonClientExtraData();
        _clientExtraDataChangeManager.ResetCurrentFullData(_dungeonId, _dataDetail.RecordsInfo);
        _clientExtraDataChangeManager.SyncExtraToExtra(_dataDetail.RecordsInfo, _saved);
    }

    /// <summary>
    /// Gives 0 both for a tile with no saved state and for one saved in state 0.
    /// </summary>
    private int FindTileState(CellPos source) => _saved.StateShift.TryGetValue(ConvertCoordToInt(source), out int state) ? state : 0;

    private void RestoreFromServerData()
    {
        RestoreVariables(_saved.IntMap, PushIntValue);
        RestoreVariables(_saved.FloatMap, PushFloatValue);
        RestoreVariables(_saved.StringMap, PushStringValue);

        RestoreTiles();

        // Entries saved as false are left out; only the cells marked true are handed to the fog.
        _mapWarFogManager?.CreateWarFogOnInit([.. from cell in _saved.WarFogChange where cell.Value select ConvertIntToCoord(cell.Key)]);
    }

    /// <summary>A tile may have changed or moved itself when it was created; what was saved wins.</summary>
    private void RestoreTiles()
    {
        foreach (DungeonTile tile in _tileIndex.All().Where(tile => !tile.IsConverted))
        {
            // Records are keyed by the cell a tile came from, not where it stands, so a tile that
            // has moved still finds its own.
            int source = ConvertCoordToInt(tile.SourcePos);
            if (_saved.StateShift.TryGetValue(source, out int state))
            {
                tile.InitTileState(state, playEnterState: false, "");
                _clientExtraDataChangeManager.PushStateShift(tile.SourcePos, state);
            }
            if (_saved.PosShift.TryGetValue(source, out int place))
            {
                CellPos cell = ConvertIntToCoord(place);
                // Picture and index have to move together, or lookups by cell would miss the tile
                // where it is drawn.
                tile.Transform.LocalPosition = _roleController.GetLocalPositionByCellPos(cell);
                _tileIndex.Move(tile, cell);
                _clientExtraDataChangeManager.PushPosShift(tile.SourcePos, cell);
            }
        }
    }

    private static void RestoreVariables<T>(MapField<string, T> variables, Action<string, T> push)
    {
        foreach ((string name, T value) in variables)
        {
            // System variables are not recorded by the push methods, so one found in the record
            // must not overwrite the running value.
            if (!DungeonMapCommonVariableNames.IsSystem(name))
                push(name, value);
        }
    }

    private void LoadNavigationLayers(TileLayer[] layers)
    {
        string id = _dungeonId.ToString(CultureInfo.InvariantCulture);
        foreach (TileLayer authored in layers)
        {
            // With dungeon id 7, "#{nav_map_layer}_b" loads TileMaps/7_b.bytes, and its key is
            // what remains of "7_b" once the id is taken out.
            string file = authored.Name.Replace(MapIdPlaceholder, id);
            string key = file.Replace(id, "");
            string path = $"TileMaps/{file}.bytes";
            var layer = new GTileMap();
            _extraTileMapDic.GetValueOrDefault(key)?.Destroy();
            // Entered before loading starts, so that changes made meanwhile find the layer and
            // queue. If two names give one key, the later layer replaces the earlier, which is
            // destroyed.
            _extraTileMapDic[key] = layer;
            layer.LoadFromFile(path, isLoaded =>
            {
                if (!isLoaded)
                    Fail(DungeonLoadFailure.NavigationMap, $"\"{path}\" did not load");
                else if (key == DefaultLayer)
                    InitDefaultNavMap(layer);
                else
                    InitExtraNavMap(layer, key);
            });
        }
        _tileMap = GetTileMapByName(DefaultLayer);
    }

    private void InitDefaultNavMap(GTileMap layer)
    {
        // Walkability comes first, because the role's first events depend on whether its cell is
        // walkable.
        RestoreWalkability(layer, DefaultLayer, _saved.NavMapChange);
        if (FitsSavedProgress(layer))
            WaitToTriggerInitCellReachEvent(layer);
        else
            Fail(DungeonLoadFailure.Progress, "its saved progress puts the role off the map");
    }

    private void InitExtraNavMap(GTileMap layer, string key) =>
        RestoreWalkability(layer, key, DungeonMapClientExtraDataChangeManager.FindExtraNavMap(_saved, key)?.NavMapChange ?? []);

    // As with variables, what was saved wins over what the tiles set when they were created.
    private void RestoreWalkability(GTileMap layer, string key, MapField<int, bool> saved)
    {
        foreach (var early in _changesBeforeLoad)
        {
            // If A and B were both blocked early and A is saved as walkable, A's change is skipped
            // while B is blocked and recorded.
            if (early.Layer == layer && !saved.ContainsKey(ConvertCoordToInt(early.Cell)))
                ChangeAndRecord(layer, key, early.Cell, early.IsWalkable);
        }
        _changesBeforeLoad.RemoveAll(change => change.Layer == layer);

        foreach ((int packed, bool walkable) in saved)
        {
            CellPos cell = ConvertIntToCoord(packed);
            // Set without recording, since these values come from the record itself.
            layer.SetTileState(cell.x, cell.y, walkable);
        }
    }

    /// <summary>A tile may have been sent off the grid by an event; a role out there could never come back.</summary>
    private bool FitsSavedProgress(GTileMap grid)
    {
        CellPos role = ConvertIntToCoord(_saved.RolePos);
        // Without ClientSend the role did not start from RolePos, so that cell is not held against
        // the map.
        return grid.Contains(role) || !_saved.ClientSend;
    }
}
