using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;
using glib;
using Pbdef;

/// <summary>
/// Owns one dungeon map while a screen shows it. A script calls <see cref="LoadMap"/> and <see cref="RefreshMapDetailData"/> in any
/// order, registers its functions, and hears either <see cref="OnMapInitComplete"/> or <see cref="OnMapLoadFailed"/>.
/// Before it closes the map it calls <see cref="SaveProgressOnExit"/>.
/// </summary>
public partial class DungeonMapController
    : Component, IPointerClick, IPointerDown, IDungeonMapManager, IDungeonMapRtFunctionManager, IRoutine, IDrag, IDungeonMapEventManager
{
    [NotAuthored]
    public readonly Signal OnMapInitComplete = new();

    /// <summary>Raised once, when it is clear that the map cannot be played. Nothing is saved from then on.</summary>
    [NotAuthored]
    public readonly Signal<DungeonLoadFailure> OnMapLoadFailed = new();

    /// <summary>Raised for each tap that counts, also beyond the map, once the map has answered it.</summary>
    [NotAuthored]
    public readonly Signal<CellPos> OnCellTapped = new();

    [NotAuthored]
    public string uuid = "";

    private readonly DungeonTileActionExecContext _eventExecContext = new();
    private readonly DungeonMapClientExtraDataChangeManager _clientExtraDataChangeManager = new();
    private readonly DungeonMapRoleController _roleController = new();
    private readonly DungeonMapCamera _dungeonMapCamera = new();
    private readonly MapMultiTouch _touchOperator = new();
    private readonly List<RoutineHandle> _routines = [];

    private uint _dungeonId;
    private UserDungeonItemDetailRsp? _dataDetail;
    private GameAssetRequest? _mapRequest;
    private SceneObject? _mapObject;
    private Transform? _role;
    private DynamicCanvasSortOrder? _dynamicCanvasSortOrder;
    private DungeonMapAssetsHolder? _mapAssetsHolder;
    private DungeonMapWarFogManager? _mapWarFogManager;
    private AutoSetSortingOrderByYOffset? _sortingOrderScript;

    private bool _detailGot;
    private bool _mapLoaded;
    private bool _initDungeonMapCalled;
    private bool _mapInitialized;
    private bool _destroyed;

    public DungeonMapController()
    {
        _clickHolds = new HoldCounter(NoteWhenClicksResume);
        _tileIndex = new TileIndex(
            _dungeonTilesDic, _dungeonTilesDicBackup, _dungeonTilesTriggersDic, _dungeonTilesTriggersDicBackup, _eventTriggerKeysCache);
    }

    public DungeonMapAssetsHolder? MapAssetsHolder => _mapAssetsHolder;

    public DungeonMapCamera MapCamera => _dungeonMapCamera;

    public DungeonTileActionExecContext EventExecContext => _eventExecContext;

    /// <summary>Null while the map loads or plays.</summary>
    public DungeonLoadFailure? LoadFailure { get; private set; }

    /// <summary>The events obey the flag of their context instead.</summary>
    [ForScripts]
    public bool ExecStopped { get; set; }

    public Transform? DynamicObjectRoot => _mapAssetsHolder?.ForegroundLayers.FirstOrDefault()?.Transform;

    public AutoSetSortingOrderByYOffset? SortingOrderScript => _sortingOrderScript;

    /// <summary>Set up, though perhaps still waiting for its navigation layers, and neither failed nor closed.</summary>
    private bool IsOpen => _initDungeonMapCalled && LoadFailure is null && !_destroyed;

    public override void Created() => uuid = FormattableString.Invariant($"{RandomSource.Shared.Fraction}");

    public override void EachFrame()
    {
        if (!IsOpen)
            return;
        _dungeonMapCamera.Update();
        if (_dungeonMapCamera.Enable && !_dungeonMapCamera.IsCameraFollowing() && !_dungeonMapCamera.IsCameraAnimating())
            _touchOperator.DoOnUpdate();
    }

    public override void Discarded() => Destroying();

    public override void Destroying()
    {
        _destroyed = true;
        _eventExecContext.Destroyed = true;
        Stop();
        if (!_initDungeonMapCalled)
            Destroy(_mapObject);
        _mapRequest?.Unload();
        _mapRequest = null;

        OnMapInitComplete.RemoveAll();
        OnMapLoadFailed.RemoveAll();
        OnCellTapped.RemoveAll();
        ClearRegistry();
        _tileIndex.Clear();
        _dungeonNpcEntities.Clear();
        _roleInitTile = null;
        _dataDetail = null;
        _mapObject = null;
        _role = null;
        _mapAssetsHolder = null;
        _mapWarFogManager = null;
        _sortingOrderScript = null;
    }

    public int GetFogDispelRadius() => _mapAssetsHolder?.FogDispelRadius ?? DungeonMapAssetsHolder.DefaultFogDispelRadius;

    public RoutineHandle? StartRoutine(string methodName) => RunRoutine(methodName);

    public RoutineHandle? StartRoutine(string methodName, object? value) => RunRoutine(methodName, value);

    /// <summary>The routine ends with the map, but goes on while that is hidden: a battle must not cut a flight or a tour short.</summary>
    public RoutineHandle? StartRoutine(IEnumerator routine)
    {
        if (_destroyed || RoutineProxy.StartWithoutStop(routine) is not { } handle)
            return null;
        _routines.RemoveAll(static earlier => earlier.IsDone);
        _routines.Add(handle);
        return handle;
    }

    public void StopAllRoutines()
    {
        EndRoutines();
        Tween.KillAllOn(this);
        RoutineHandle[] running = [.. _routines];
        _routines.Clear();
        Array.ForEach(running, EndRoutine);
    }

    public void StopRoutine(string methodName) => EndRoutine(methodName);

    private void Fail(DungeonLoadFailure failure, string reason)
    {
        if (LoadFailure is not null || _destroyed)
            return;
        LoadFailure = failure;
        Debug.LogError($"The dungeon {_dungeonId} cannot be played: {reason}.");
        Stop();
        OnMapLoadFailed.Invoke(failure);
    }

    /// <summary>Ends all that moves, listens, loads or sends.</summary>
    private void Stop()
    {
        _clientExtraDataChangeManager.Destroy();
        KillLastSinkTween(complete: false);
        StopAllRoutines();
        ClickEnabled = false;
        _touchOperator.Destroy();
        _dungeonMapCamera.Destroy();
        _roleController.Destroy();
        foreach (GTileMap layer in _extraTileMapDic.Values)
            layer.Destroy();
        _extraTileMapDic.Clear();
    }
}
