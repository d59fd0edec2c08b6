/*
 * Keeps a cleared flag for each fog cell and a cloud on each covered one. Init must come first,
 * since it supplies the cells, the grid and the cloud pool; CreateWarFogOnInit then restores the
 * cleared cells and covers the rest. From then on the role's steps clear cells through
 * DetectNewlyVisibleTiles, and steps made before the grid has loaded wait for CatchUpWithGrid.
 * Later changes end in ClearCellWarFog or CreateCellWarFog, which keep flag, cloud, callback and
 * saved state in step.
 */
using Engine;
using Engine.Scene;
using Engine.TileMaps;
using Engine.Tweening;
using Engine.UI;

/// <summary>Covers the cells of a map with clouds, and lifts them around the role and wherever events say.</summary>
public sealed class DungeonMapWarFogManager : Component, IDungeonMapWarFogManager
{
    private const int MostIdleClouds = 100;

    [Authored]
    internal SceneObject? _objCloudTemplate;

    [Authored]
    internal SceneObject? _objInstanceRoot;

    [Authored]
    internal float _fogFadeInDuration = 0.5f;

    [Authored]
    internal float _fogFadeOutDuration = 0.5f;

    /// <summary>
    /// A key makes the cell a fog cell; its value is true once cleared. Changing the value keeps
    /// the cell's place in the order.
    /// </summary>
    private readonly OrderedDictionary<CellPos, bool> _mapCellsClearedStateDic = [];
    /// <summary>
    /// A key means that the cell is covered, even if its value is null because PlaceCloud had no
    /// cloud to give.
    /// </summary>
    private readonly Dictionary<CellPos, SceneObject?> _dicCloudCache = [];
    private readonly Dictionary<string, List<CellPos>> _dicWarFogGroups = [];
    private readonly List<CellPos> _visibleTileReqCache = [];
    private readonly List<CellPos> _seenBeforeGridLoaded = [];
    private ObjectPool? _cloudPool;
    private GTileMap? _tileMap;
    private TileLayer? _refTileMapLayer;
    private IDungeonMapClientExtraDataChangeManager? _clientExtraDataChangeManager;
    private IDungeonMapManager? _mapManager;

    [ForScripts]
    public bool EnableWarFog { get; set; }

    /// <summary>Called with a cell and true when its cloud goes, with false when it gets one.</summary>
    public Action<CellPos, bool>? CheckInvisibleObjsOnMasking { get; set; }

    public override void Created() => _objCloudTemplate?.Active = false;

    /// <summary>Makes these cells fog cells. Their clouds come with <see cref="CreateWarFogOnInit"/>.</summary>
    public void Init(
        IDungeonMapManager mapManager, GTileMap tileMap, IDungeonMapClientExtraDataChangeManager clientExtraDataChangeManager,
        TileLayer refTileMapLayer, DungeonMapRoleController roleController, HashSet<CellPos> fullCellsPoses)
    {
        _mapManager = mapManager;
        _tileMap = tileMap;
        _clientExtraDataChangeManager = clientExtraDataChangeManager;
        _refTileMapLayer = refTileMapLayer;
        // A repeated Init keeps the pool; after Destroying the next one builds a new pool.
        _cloudPool ??= new ObjectPool(_objCloudTemplate, MostIdleClouds, autoRecycle: false);
        foreach (CellPos cell in fullCellsPoses)
            _mapCellsClearedStateDic[cell] = false;
        roleController.OnPosWalkThrough.Add(DoOnRoleWalkThrough);
    }

    public override void Destroying()
    {
        foreach (SceneObject? cloud in _dicCloudCache.Values)
            Destroy(cloud);
        _cloudPool?.Dispose();
        _cloudPool = null;
        _dicCloudCache.Clear();
        _mapCellsClearedStateDic.Clear();
        _dicWarFogGroups.Clear();
        _tileMap = null;
        _refTileMapLayer = null;
        _clientExtraDataChangeManager = null;
        _mapManager = null;
        CheckInvisibleObjsOnMasking = null;
    }

    /// <summary>A map may start and be closed while its window is hidden.</summary>
    public override void Discarded() => Destroying();

    public void DoOnRoleWalkThrough(CellPos pos) => DetectNewlyVisibleTiles(pos);

    public void DetectNewlyVisibleTiles(CellPos pos)
    {
        if (_tileMap is not { TileMapInitialized: true } || _mapManager is null)
        {
            _seenBeforeGridLoaded.Add(pos);
            return;
        }

        _visibleTileReqCache.Clear();
        _visibleTileReqCache.Add(pos);
        // GetVisibleTiles extends the list it is given and returns that same list, hence the
        // clearing above. With radius 1, the cell 2,2 well inside the grid gives seven cells:
        // itself, 1,2 and 3,2 in its row, 1,3 and 2,3 above, 1,1 and 2,1 below.
        ClearCellListWarFog(_tileMap.GetVisibleTiles(_visibleTileReqCache, _mapManager.GetFogDispelRadius()));
    }

    public List<CellPos> GetWarFogClearedCells() => CellsWhere(cleared: true);

    /// <summary>
    /// False means either covered or no fog cell at all; IsCellHasState tells the two apart.
    /// </summary>
    public bool GetWarFogCellState(CellPos pos) => _mapCellsClearedStateDic.GetValueOrDefault(pos);

    /// <summary>Whether the cell is a fog cell, cleared or not.</summary>
    public bool IsCellHasState(CellPos pos) => _mapCellsClearedStateDic.ContainsKey(pos);

    public void CreateWarFogOnInit(List<CellPos>? clearedCellList)
    {
        foreach (CellPos cell in clearedCellList ?? [])
        {
            ClearCellWarFog(cell);

            // No cloud goes from this cell to tell that its things are to be seen.
            CheckInvisibleObjsOnMasking?.Invoke(cell, true);
        }
        CreateCellListWarFog(CellsWhere(cleared: false));
    }

    public void ClearCellWarFog(CellPos cellPos)
    {
        // The flag changes before the callback runs, so a callback that asks for the state gets
        // the new one.
        _mapCellsClearedStateDic[cellPos] = true;
        // Taking the cloud out of the cache first means that clearing the cell again neither
        // recycles it twice nor repeats the callback.
        if (_dicCloudCache.Remove(cellPos, out SceneObject? cloud))
        {
            RecycleCloud(cloud);
            CheckInvisibleObjsOnMasking?.Invoke(cellPos, true);
        }
        _clientExtraDataChangeManager?.PushWarFogState(cellPos, true);
    }

    public void ClearCellListWarFog(List<CellPos> cellPoses)
    {
        // An index loop that rereads the count goes on if a callback alters the list, where a
        // foreach would throw.
        for (int i = 0; i < cellPoses.Count; i++)
        {
            if (IsCellHasState(cellPoses[i]))
                ClearCellWarFog(cellPoses[i]);
        }
    }

    public void CreateCellWarFog(CellPos cellPos)
    {
        _mapCellsClearedStateDic[cellPos] = false;
        // Covering a covered cell keeps its cloud and skips the callback, but still pushes the
        // state.
        if (!_dicCloudCache.ContainsKey(cellPos))
        {
            _dicCloudCache[cellPos] = PlaceCloud(cellPos);
            CheckInvisibleObjsOnMasking?.Invoke(cellPos, false);
        }
        _clientExtraDataChangeManager?.PushWarFogState(cellPos, false);
    }

    public void CreateCellListWarFog(List<CellPos> cellPoses) => cellPoses.ForEach(CreateCellWarFog);

    public void ClearAllWarFog() => ClearCellListWarFog(CellsWhere(cleared: false));

    public void DefineWarFogGroup(string? groupName, List<CellPos> evtTargetPosList)
    {
        // A name used again gets the new list; a null or empty name is ignored.
        if (!string.IsNullOrEmpty(groupName))
            _dicWarFogGroups[groupName] = [.. evtTargetPosList];
    }

    /// <summary>
    /// Hands out the stored list itself, so changes to it change the group. An unknown name gives
    /// null.
    /// </summary>
    public List<CellPos>? GetWarFogGroup(string? groupName) => _dicWarFogGroups.GetValueOrDefault(groupName ?? "");

    /// <summary>Clears around the cells that the role was seen on while the grid was loading.</summary>
    internal void CatchUpWithGrid()
    {
        if (_seenBeforeGridLoaded.Count == 0 || _tileMap is not { TileMapInitialized: true })
            return;
        _seenBeforeGridLoaded.ForEach(DetectNewlyVisibleTiles);
        _seenBeforeGridLoaded.Clear();
    }

    /// <summary>
    /// Builds a new list, so callers can change the flags while they walk it.
    /// </summary>
    private List<CellPos> CellsWhere(bool cleared) =>
        [.. _mapCellsClearedStateDic.Where(cell => cell.Value == cleared).Select(cell => cell.Key)];

    private SceneObject? PlaceCloud(CellPos cell)
    {
        if (_refTileMapLayer == null || _cloudPool?.Retrive() is not { } cloud)
            return null;

        // The parent and transform are reset before the position is set, so that the reset cannot
        // undo it.
        ObjectUtils.ResetParentAndTransformToRaw(cloud, _objInstanceRoot ?? Owner);
        cloud.Transform.Position = _refTileMapLayer.CellToWorld(cell);
        cloud.Active = true;
        if (cloud.Get<Graphic>() is { } picture)
        {
            picture.Color = Color.White.WithAlpha(0);
            picture.TweenColor(Color.White, _fogFadeInDuration);
        }
        return cloud;
    }

    private void RecycleCloud(SceneObject? cloud)
    {
        if (cloud?.Get<Graphic>() is not { } picture)
        {
            _cloudPool?.Recycle(cloud);
            return;
        }

        // It may still be fading in.
        Tween.KillAllOn(picture);
        // The pool is looked up when the fade ends, so a fade that outlasts Destroying finds null
        // and does nothing. Meanwhile the cell may already have another cloud, as this one has
        // left the cache.
        picture.TweenColor(Color.White.WithAlpha(0), _fogFadeOutDuration).OnComplete(() => _cloudPool?.Recycle(cloud));
    }
}
