/*
 * Takes a map from loading its template to its first events. LoadMap starts InitMapObj, which
 * waits for the template and the canvas's sorting orders and then attaches a copy. The server's
 * detail may come before or after that, so both paths end in DoCheckDetailData, which lets
 * InitDungeonMap run once when both are there. That method places the role, starts the navigation
 * layers loading, wires up the managers and restores the progress. WaitForMapLoadComplete does the
 * rest once the layers are initialized.
 */
using System.Collections;
using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.TileMaps;
using Engine.Time;
using Engine.UI;
using Pbdef;

public partial class DungeonMapController
{
    // Places within the block of sorting orders that the map's canvas holds.
    private const int GroundOrders = 10;
    /// <summary>
    /// Counted back from the end of the block: with a start of 5000 and 2000 reserved orders, the
    /// fog is drawn at 6950.
    /// </summary>
    private const int FogOrderBeforeEnd = 50;

    /// <summary>The map's root has this scale, and the role its inverse.</summary>
    private const float MapScale = 100;

    /// <summary>
    /// Measured on GameClock.RealNow, from when the template request has finished.
    /// </summary>
    private const float MostSecondsForCanvas = 10;

    /// <summary>Where what stands on the map begins in the canvas's block of sorting orders. Set it before the map loads.</summary>
    public int ForegroundOrders { get; set; } = 1000;

    /// <summary>Loads the map's template and puts it under a parent. A controller loads one map.</summary>
    /// <param name="role">Carries a canvas and a <see cref="TileMapPlayer"/>.</param>
    public void LoadMap(uint dungeonId, string assetPath, Transform parentTransform, Transform role)
    {
        // The request doubles as the mark that loading has begun, so a second call does nothing,
        // even with another dungeon id.
        if (_mapRequest is not null || _destroyed)
            return;
        _dungeonId = dungeonId;
        _role = role;
        _clientExtraDataChangeManager.BeginVisit(dungeonId);
        _mapRequest = GameAssets.LoadAsync<SceneObject>(assetPath);
        StartRoutine(InitMapObj(_mapRequest, parentTransform));
    }

    /// <summary>Hands over the server's detail. Only the one that is there when the template arrives decides how the map starts.</summary>
    public void RefreshMapDetailData(UserDungeonItemDetailRsp? detail)
    {
        _dataDetail = detail;
        // Set even for a null detail, which counts as an answer; ReadSavedProgress puts an empty
        // one in its place.
        _detailGot = true;
        DoCheckDetailData();
    }

    /// <summary>Puts the role's picture on a cell and makes that its cell, without any event.</summary>
    public void ResetRoleLocalPosByCellPos(CellPos cellPos)
    {
        // Without a role or a foreground layer nothing changes, and the role controller keeps its
        // old cell.
        if (_role == null || _mapAssetsHolder?.ForegroundLayers is not [var layer, ..])
            return;
        _role.LocalPosition = layer.CellToLocal(cellPos);
        _role.LocalRotation = Quaternion.Identity;
        // 1 / 100 under a root scaled by 100 comes to 1, so the role keeps its own size.
        _role.LocalScale = new Vector3(1 / MapScale, 1 / MapScale, 1);
        _roleController.CurrentCellPos = cellPos;
    }

    /// <summary>
    /// Climbs until it meets the root, so the part must lie below it. The root's own active flag is
    /// not looked at.
    /// </summary>
    private static bool IsShownWithin(Transform part, Transform root) =>
        part == root || part.Owner.Active && IsShownWithin(part.Parent!, root);

    /// <summary>The cells that can be fogged and tapped.</summary>
    private static HashSet<CellPos> CellsOf(DungeonMapAssetsHolder holder) =>
    [
        .. from tile in holder.GetAllBelow<DungeonTile>(inactive: true)
           where IsShownWithin(tile.Transform, holder.Transform)
           select tile.Pos,
        .. holder.GetAllBelow<DungeonTileCloudIndicator>(inactive: true)
            .Where(indicator => IsShownWithin(indicator.Transform, holder.Transform))
            .Select(indicator => CellPos.FromObjectName(indicator.Name))
            .OfType<CellPos>(),
    ];

    private IEnumerator InitMapObj(GameAssetRequest request, Transform parent)
    {
        yield return request;

        _dynamicCanvasSortOrder = this.GetAbove<DynamicCanvasSortOrder>(inactive: true);
        bool hasOrders = false;
        if (_dynamicCanvasSortOrder?.WaitForCanvasInited() is { } canvasWait)
        {
            float giveUpAt = GameClock.RealNow + MostSecondsForCanvas;
            // Stepped by hand, not yielded, so the time limit can end it. MoveNext returning false
            // means the wait is over; if that happens on the first step, no frame is lost.
            hasOrders = !canvasWait.MoveNext();
            while (!hasOrders && GameClock.RealNow < giveUpAt)
            {
                yield return null;
                hasOrders = !canvasWait.MoveNext();
            }
        }

        // Also reached when there is no DynamicCanvasSortOrder above this object, as hasOrders
        // then stays false. Later code relies on this check when it uses _dynamicCanvasSortOrder
        // without a null test.
        if (!hasOrders)
            Fail(DungeonLoadFailure.Template, "its canvas has no block of sorting orders");
        else if (request.asset is not SceneObject template)
            Fail(DungeonLoadFailure.Template, $"the template \"{request.path}\" did not load");
        else
            Attach(template, parent);
    }

    private void Attach(SceneObject template, Transform parent)
    {
        // Made below its parent: without a canvas above them, those of the tiles would move to the middle of the screen.
        _mapObject = Copy(template, parent);
        ObjectUtils.ResetParentAndTransformToRaw(_mapObject, parent?.Owner);
        // Set only once _mapObject is there, because the check that follows reads the assets
        // holder from it.
        _mapLoaded = true;
        DoCheckDetailData();
    }

    private void DoCheckDetailData()
    {
        if (!_detailGot || !_mapLoaded || _initDungeonMapCalled || _destroyed)
            return;

        // Set before the work starts, so a setup that fails or brings in another detail is not run
        // a second time.
        _initDungeonMapCalled = true;
        _mapAssetsHolder = _mapObject?.Get<DungeonMapAssetsHolder>();
        try
        {
            if (_mapAssetsHolder is { IsComplete: true } holder && _role != null)
                InitDungeonMap(holder, _role);
            else
                Fail(DungeonLoadFailure.Template, "the role or a part of its template is missing");
        }
        catch (Exception failure)
        {
            // An exception anywhere in the setup ends as a load failure and does not reach whoever
            // delivered the detail or the template.
            Fail(DungeonLoadFailure.Template, $"setting it up failed with {failure}");
        }
    }

    // The order matters: tiles hear of their creation before the saved variables are written over what they set.
    private void InitDungeonMap(DungeonMapAssetsHolder holder, Transform role)
    {
        using IDisposable batch = _clientExtraDataChangeManager.HoldBatch();
        // Has to come first: the start cell below and the later restoring both read _saved.
        ReadSavedProgress();
        InitFullTiles(holder);
        // Saved cell if the client has sent progress before, else the cell of the initial role
        // tile, else the default cell.
        CellPos start = _saved.ClientSend ? DungeonMapUtil.ConvertIntToCoord(_saved.RolePos) : _roleInitTile?.Pos ?? default;
        PlaceRole(role, start);
        AddSorters(holder);
        InitTouch(holder);
        LoadNavigationLayers(holder.NavigationLayers);
        // Everything below needs the default grid. It need not have loaded yet, but it must exist.
        if (_tileMap is null)
        {
            Fail(DungeonLoadFailure.Template, "it has no default navigation layer");
            return;
        }

        TileMapPlayer? player = role.Get<TileMapPlayer>();
        _roleController.Init(
            _tileMap, this, this, _clientExtraDataChangeManager, holder.TerrainLayer!, role,
            player?.PlayerRoot, player?.PlayerFootPrints, start, holder.RoleJumpCurve);
        _dungeonMapCamera.Init(this, this, _roleController, _touchOperator);
        InitWarFog(holder, _tileMap);
        InitEventProcessor();

        // Runs after InitEventProcessor, since the events need a filled context.
        foreach (DungeonTile tile in _tileIndex.All())
            TriggerCellEvent(tile, DungeonTileTriggerType.TILE_CREATE);
        RestoreFromServerData();
        // Comes after the restoring, which creates the fog from the saved cells.
        _mapWarFogManager?.DetectNewlyVisibleTiles(_roleController.CurrentCellPos);

        _dungeonMapCamera.FollowRoleOnce();
        _dungeonMapCamera.Enable = true;
        _dungeonMapCamera.StartRoleFollowingMode();
        StartRoutine(WaitForMapLoadComplete());
    }

    private void PlaceRole(Transform role, CellPos cell)
    {
        // Parented first, because the position and scale set at the end are local and count from
        // the new parent.
        role.SetParent(DynamicObjectRoot);
        if (role.Get<Canvas>() is { } canvas)
        {
            canvas.OverrideSorting = true;
            canvas.SortingLayer = Utils.GameLayer;
        }
        ResetRoleLocalPosByCellPos(cell);
    }

    private void AddSorters(DungeonMapAssetsHolder holder)
    {
        AddSorter(holder.TerrainLayer!, GroundOrders);

        // On a large map the ground needs more orders than are set aside for it.
        int groundPieces = holder.TerrainLayer!.GetAllBelow<Component>(inactive: true).Count(part => part is Renderer or Canvas);
        // With 1000 set aside, 300 ground pieces need 310 and the foreground stays at 1000; 1200
        // pieces need 1210 and push it up to there.
        _sortingOrderScript = AddSorter(holder.ForegroundLayers[0], Math.Max(ForegroundOrders, GroundOrders + groundPieces));

        AutoSetSortingOrderByYOffset AddSorter(TileLayer layer, int firstOrder)
        {
            var sorter = layer.Owner.Add<AutoSetSortingOrderByYOffset>();
            // Orders are offsets into the canvas's own block, so the map moves with it.
            sorter.SortingOrderBase = _dynamicCanvasSortOrder!.OrderStartAt + firstOrder;
            return sorter;
        }
    }

    private void InitTouch(DungeonMapAssetsHolder holder)
    {
        _touchOperator.Initialize(
            UiCamera, (RectTransform)holder.MapRoot!, holder.Transform, holder.DragingArea, new Vector2(3000), MapScale, MapScale);
        // Added once per controller, as the setup runs only once; a second run would make each
        // handler fire twice.
        _touchOperator.OnScaleValueChanged += OnOprRootScaleValueChanged;
        _touchOperator.OnTouchStateChanged += OnTouchStateChanged;
    }

    private void InitWarFog(DungeonMapAssetsHolder holder, GTileMap grid)
    {
        _mapWarFogManager = holder.warFogManager!;
        _mapWarFogManager.Init(this, grid, _clientExtraDataChangeManager, holder.TerrainLayer!, _roleController, CellsOf(holder));
        _mapWarFogManager.CheckInvisibleObjsOnMasking = CheckInvisibleObjsOnMasking;
        foreach (Canvas canvas in _mapWarFogManager.GetAllBelow<Canvas>(inactive: true))
        {
            canvas.SortingLayer = Utils.GameLayer;
            canvas.SortingOrder = _dynamicCanvasSortOrder!.OrderStartAt + _dynamicCanvasSortOrder.ReservedCount - FogOrderBeforeEnd;
        }
    }

    private void InitEventProcessor()
    {
        // The context takes the values as they are now, so the fog manager, the sorter and the
        // default grid must be set before this is called.
        _eventExecContext.EventManager = this;
        _eventExecContext.MapManager = this;
        _eventExecContext.RtFunctionManager = this;
        _eventExecContext.MapAssets = _mapAssetsHolder!;
        _eventExecContext.SortingOrderScript = _sortingOrderScript!;
        _eventExecContext.RoleController = _roleController;
        _eventExecContext.MapCamera = _dungeonMapCamera;
        _eventExecContext.WarFogManager = _mapWarFogManager!;
        _eventExecContext.NavMapDefault = _tileMap!;
        _eventExecContext.ExtraDataManager = _clientExtraDataChangeManager;
    }

    private IEnumerator WaitForMapLoadComplete()
    {
        // Extra layers are waited for as well as the default one, so MAP_INIT events can count on
        // their cells.
        while (_extraTileMapDic.Values.Any(layer => !layer.TileMapInitialized))
            yield return null;

        _mapWarFogManager?.CatchUpWithGrid();
        // Copied to an array, so that an Init which adds or removes an entity does not break the
        // loop.
        foreach (DungeonNpcEntity entity in _dungeonNpcEntities.Values.ToArray())
            RunPass(() => entity.Init(_eventExecContext));
        TriggerEvent(DungeonTileTriggerType.MAP_INIT);
        OnMapInitComplete.Invoke();
        // Set last, so it is still false while the MAP_INIT events and the OnMapInitComplete
        // listeners are started.
        _mapInitialized = true;
    }

    /// <summary>The role's first events. Its wait is always over: the role is set up before any layer can report.</summary>
    private void WaitToTriggerInitCellReachEvent(GTileMap grid)
    {
        CellPos cell = _roleController.CurrentCellPosToPathFinding;
        // Only a role standing on a blocked cell gets this event; the position change below is
        // raised either way. Saved walkability is already in the grid by now.
        if (!grid.IsWalkable(cell))
            TriggerCellEvent(cell, DungeonTileTriggerType.ROLE_REACH_NEAREST_NODE);
        TriggerEvent(DungeonTileTriggerType.ROLE_POS_CHANGE);
    }
}
