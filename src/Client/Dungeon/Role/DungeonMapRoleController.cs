/*
 * Moves a role over a tile map and keeps its cell, its picture and the map's events in step.
 * MoveToByPath fills the shared list of cells ahead, and CheckMoveStart starts a jump to the first
 * of them. When that jump completes, CompleteStep books the cell, raises its events and calls
 * CheckMoveStart again, until the list is empty or the next cell cannot be walked on; then Arrive
 * ends the walk. StopRoleMarching breaks this loop without an arrival, and MoveToDirectly sets the
 * cell without a jump. Init supplies the map, transforms and managers, and Destroy drops them
 * again; without them the null checks turn moves and events into no-ops.
 */
using System.Numerics;
using Engine;
using Engine.Particles;
using Engine.Scene;
using Engine.Skeletons;
using Engine.TileMaps;
using Engine.Time;
using Engine.Tweening;
using glib;
using static DungeonMapCommonVariableNames;
using Trigger = DungeonTileTriggerType;

/// <summary>Walks the role over a map, one jump a cell, and tells the map of every cell that it leaves, enters or rests on.</summary>
public sealed class DungeonMapRoleController : IDungeonMapRoleController
{
    /// <summary>Milliseconds of rest after which the role counts as staying.</summary>
    public const double LONG_STAY_THRESHOLD = 3000;

    private const float JumpSeconds = 0.5f;
    /// <summary>
    /// Peak of the arc, reached halfway through the jump.
    /// </summary>
    private const float JumpHeight = 100;

    /// <summary>Raised with each cell that a jump of a walk has entered.</summary>
    public readonly CommonEngineEventImpl<CellPos> OnPosWalkThrough = new();

    /// <summary>
    /// The cell being entered stays at the front until CompleteStep removes it, so the list is not
    /// empty during a jump of a walk.
    /// </summary>
    private readonly List<CellPos> _currentMarchingPathList = [];
    /// <summary>
    /// Cells whose ROLE_LEAVE is being raised at this moment. It is a set because a handler may put
    /// the role on another cell, which is then left in turn.
    /// </summary>
    private readonly HashSet<CellPos> _cellsBeingLeft = [];
    private readonly HoldCounter _hiddenHolds;
    private readonly HoldCounter _carriedHolds;
    private Transform? _rootTransform;
    private Transform? _playerRootTransform;
    private SkeletonGraphic? _playerSkeleton;
    private ParticleSystem?[] _footPrints = [];
    private TileLayer? _refNavTileMap;
    private GTileMap? _tileMap;
    private IDungeonMapEventManager? _eventManager;
    private IDungeonMapClientExtraDataChangeManager? _clientExtraDataChangeManager;
    private ITimer? _longStayTime;

    private CellPos _currentCellPos;
    private Tween? _currentMoveTween;
    private CellPos _targetPos;
    private bool _isNeighbor;
    private Action? _onMoveEndCallBack;
    /// <summary>
    /// True from MoveToByPath until Arrive or StopRoleMarching, so it also covers the moment
    /// between two jumps, when IsRoleMarching is false.
    /// </summary>
    private bool _isWalking;
    /// <summary>
    /// Tells a timer callback that was already queued whether the rest it measured is still going
    /// on.
    /// </summary>
    private bool _isResting;

    public DungeonMapRoleController()
    {
        _hiddenHolds = new HoldCounter(ShowUnlessHidden);
        _carriedHolds = new HoldCounter(OnCarriedChanged);
    }

    public CellPos CurrentCellPos
    {
        get => _currentCellPos;
        set
        {
            // Compared before the field is written, since the old cell is needed: (2,1) to (2,2)
            // pushes 1, (2,2) to (2,2) pushes 0.
            _eventManager?.PushIntValue(ROLE_POS_CHANGED, value != _currentCellPos ? 1 : 0);
            _currentCellPos = value;
        }
    }

    /// <summary>Where a new path has to start: during a jump, the cell being entered.</summary>
    public CellPos CurrentCellPosToPathFinding => IsRoleMarching && _currentMarchingPathList is [var next, ..] ? next : _currentCellPos;

    public Vector3 WorldPosition => _rootTransform?.Position ?? default;

    public bool IsRoleMarching => _currentMoveTween is { IsDone: false };

    public void Init(
        GTileMap tileMap, IRoutine? routineExecutor, IDungeonMapEventManager eventManager,
        IDungeonMapClientExtraDataChangeManager clientExtraDataChangeManager, TileLayer refNavTileMap, Transform rootTransform,
        Transform? playerRootTransform, ParticleSystem?[]? footPrints, CellPos initCellPos, Curve? jumpCurve)
    {
        _tileMap = tileMap;
        _eventManager = eventManager;
        _clientExtraDataChangeManager = clientExtraDataChangeManager;
        _refNavTileMap = refNavTileMap;
        _rootTransform = rootTransform;
        _playerRootTransform = playerRootTransform;
        _playerSkeleton = playerRootTransform?.GetBelow<SkeletonGraphic>(inactive: true);
        _footPrints = footPrints ?? [];
        // Writes the field, not the property, so the first cell is not reported as a change.
        _currentCellPos = initCellPos;
        // Created disarmed; StartLongStayCheck sets the due time.
        _longStayTime = TimeSource.Current.CreateTimer(OnLongStayTimerElapsed, null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        StartLongStayCheck();
        eventManager.PushIntValue(ROLE_MARCHING, 0);
    }

    public void Destroy()
    {
        // Cleared first, so that the ROLE_MARCHING push in StopRoleMarching reaches nobody. The
        // transforms are cleared only later, because that call still lowers the picture.
        _eventManager = null;
        StopRoleMarching();
        // Also ends jumps that others got from CreateJumpTweener, which carry this object as their
        // id.
        Tween.KillAllOn(this);
        _longStayTime?.Dispose();
        _longStayTime = null;
        OnPosWalkThrough.RemoveAll();
        _onMoveEndCallBack = null;
        _tileMap = null;
        _clientExtraDataChangeManager = null;
        _refNavTileMap = null;
        _rootTransform = null;
        _playerRootTransform = null;
        _playerSkeleton = null;
        _footPrints = [];
    }

    public void TriggerRoleLeave()
    {
        // A cell may send away whoever leaves it. That is still the same leave.
        CellPos cell = _currentCellPos;
        if (!_cellsBeingLeft.Add(cell))
            return;
        try
        {
            _eventManager?.TriggerCellEvent(cell, Trigger.ROLE_LEAVE);
        }
        finally
        {
            _cellsBeingLeft.Remove(cell);
        }
    }

    public void MoveToDirectly(CellPos targetPos)
    {
        PlaceOn(targetPos);
        // Has to run before CurrentCellPos is written, because it reads the cell being left from
        // the field.
        TriggerRoleLeave();

        // The cell that it left may have placed it elsewhere.
        PlaceOn(targetPos);
        CurrentCellPos = targetPos;
        _clientExtraDataChangeManager?.PushRolePos(targetPos);
    }

    public void MoveToByPath(bool canArrive, bool isNeighbor, CellPos targetPos, List<CellPos>? movePaths, Action? onMoveEndCallBack)
    {
        // A refused call leaves the present walk and its callback as they are. An empty list is
        // not refused: outside a jump it leads straight to Arrive.
        if (movePaths is null || _carriedHolds.IsHeld)
            return;

        _targetPos = targetPos;
        _isNeighbor = isNeighbor;
        // Replaces the callback of a walk that is being redirected, which is then not called.
        _onMoveEndCallBack = onMoveEndCallBack;
        _isWalking = true;
        StopLongStayCheck();
        // Edits the caller's list too. Standing on (1,1), the path (1,1), (1,2), (1,3) leaves
        // (1,2), (1,3) ahead. During a jump into (1,2), that cell is kept and only what follows it
        // in the new path is added.
        Travel.Redirect(_currentMarchingPathList, movePaths, _currentCellPos, IsRoleMarching);
        // Returns at once during a jump; CompleteStep then carries on with the new list.
        CheckMoveStart();
    }

    public void StopRoleMarching()
    {
        if (IsRoleMarching)
        {
            // The cell of the broken jump was not booked, so CurrentCellPos is still the one the
            // jump started from.
            _currentMoveTween!.Kill();
            Lift(0);
            PlayIdleAnimation();
        }
        _isWalking = false;
        _currentMoveTween = null;
        _currentMarchingPathList.Clear();
        StopLongStayCheck();
        _eventManager?.PushIntValue(ROLE_MARCHING, 0);
    }

    public void ClearCompleteCallback() => _onMoveEndCallBack = null;

    public Tween CreateJumpTweener(CellPos targetPos)
    {
        // Read when the tween is created, not when it starts.
        Vector3 start = GetCurrentLocalPosition();
        Vector3 end = ConvertCellToLocalPosition(targetPos);
        return Travel.Over(JumpSeconds, Show).Id(this).OnStart(() => Play("jump", loop: false)).OnComplete(PlayIdleAnimation);

        void Show(float share)
        {
            SetCurrentLocalPosition(Vector3.Lerp(start, end, share) + Travel.InFront);
            // A parabola: share 0.25 gives 75, 0.5 gives 100, and both ends give 0.
            Lift(4 * JumpHeight * share * (1 - share));
        }
    }

    public Vector3 GetLocalPositionByCellPos(CellPos targetPos) => TransformToLocalPosition(ConvertCellToWorldPosition(targetPos));

    public Vector3 GetCurrentLocalPositionByCellPos() => GetLocalPositionByCellPos(_currentCellPos);

    public Vector3 GetCurrentLocalPosition() => _rootTransform?.LocalPosition ?? default;

    public Vector3 ConvertCellToLocalPosition(CellPos targetPos) => GetLocalPositionByCellPos(targetPos);

    public Vector3 ConvertCellToWorldPosition(CellPos targetPos) => _refNavTileMap?.CellToWorld(targetPos) ?? default;

    public void SetCurrentLocalPosition(Vector3 localPosition) => _rootTransform?.LocalPosition = localPosition;

    public void SetCurrentWorldPosition(Vector3 worldPosition) => _rootTransform?.Position = worldPosition;

    /// <summary>
    /// Gives the zero vector when the role has no root or the root has no parent.
    /// </summary>
    public Vector3 TransformToLocalPosition(Vector3 worldPosition) => _rootTransform?.Parent?.PointToLocal(worldPosition) ?? default;

    public void PlayIdleAnimation() => Play("idle", loop: true);

    public void Show() => _rootTransform?.Owner.Active = true;

    public void Hide() => _rootTransform?.Owner.Active = false;

    /// <summary>Hides the role until all who asked for it have disposed the result.</summary>
    internal IDisposable HoldHidden() => _hiddenHolds.Hold();

    /// <summary>Lends the picture to a flight, ride or push. However the last of them ends, the role then stands on its cell.</summary>
    internal IDisposable HoldCarried() => _carriedHolds.Hold();

    private void ShowUnlessHidden() => _rootTransform?.Owner.Active = !_hiddenHolds.IsHeld;

    private void OnCarriedChanged()
    {
        // Taking a hold breaks off a walk, and MoveToByPath refuses new ones until the release,
        // when the picture is put back on the current cell.
        if (_carriedHolds.IsHeld && _currentMarchingPathList.Count > 0)
            StopRoleMarching();
        else if (!_carriedHolds.IsHeld && !IsRoleMarching)
            PlaceOn(_currentCellPos);
    }

    private void CheckMoveStart()
    {
        // After a step, a handler may have stopped the walk, or started another whose jump is
        // already running.
        if (!_isWalking || IsRoleMarching)
            return;

        if (_currentMarchingPathList is [var next, ..] && _tileMap?.IsWalkable(next) == true)
        {
            _eventManager?.PushIntValue(ROLE_MARCHING, 1);
            // Stored before the leave is raised, so that a handler which starts a walk redirects
            // this jump instead of starting a second one, and one which stops the role finds the
            // tween to kill.
            _currentMoveTween = CreateJumpTweener(next).OnComplete(CompleteStep);
            TriggerRoleLeave();
        }
        else
        {
            Arrive();
        }
    }

    // The step is booked in full before anybody hears of it: a trigger may start another walk, or move the role elsewhere.
    private void CompleteStep()
    {
        // A batch that ended within the step would put the role on a plate that has not been pressed.
        using IDisposable? batch = (_clientExtraDataChangeManager as DungeonMapClientExtraDataChangeManager)?.HoldBatch();
        PlayIdleAnimation();
        ShowFootPrints();
        // Cleared before the events, so that a walk started by a handler is not taken for a
        // redirect of the finished jump.
        _currentMoveTween = null;
        if (_currentMarchingPathList is [var entered, ..])
        {
            _currentMarchingPathList.RemoveAt(0);
            CurrentCellPos = entered;
            _clientExtraDataChangeManager?.PushRolePos(entered);
            OnPosWalkThrough.Invoke(entered);
            _eventManager?.TriggerCellEvent(entered, Trigger.ROLE_WALK_THROUGH);
            // The last cell is left to Arrive, which raises the same trigger: three open cells
            // give two here and one there.
            if (_currentMarchingPathList.Count > 0)
                _eventManager?.TriggerEvent(Trigger.ROLE_POS_CHANGE);
        }
        CheckMoveStart();
    }

    private void Arrive()
    {
        // The callback may start the next walk, which has a target and a callback of its own.
        Action? onMoveEnd = _onMoveEndCallBack;
        CellPos target = _targetPos;
        Trigger arrival = _isNeighbor ? Trigger.ROLE_REACH_NEIGHBOR : Trigger.ROLE_WALK_THROUGH;
        _onMoveEndCallBack = null;
        // The walk is closed before the callback and triggers run; closing it afterwards would
        // wipe out a walk that they start.
        _isWalking = false;
        _currentMarchingPathList.Clear();
        StartLongStayCheck();

        _eventManager?.PushIntValue(ROLE_MARCHING, 0);
        Guarded.Run(onMoveEnd);
        _eventManager?.TriggerCellEvent(target, arrival);
        _eventManager?.TriggerCellEvent(target, Trigger.ROLE_REACH_NEAREST_NODE);
        _eventManager?.TriggerEvent(Trigger.ROLE_POS_CHANGE);
        // Reset last, so that the triggers above can still see the 1 pushed for the last cell
        // entered.
        _eventManager?.PushIntValue(ROLE_POS_CHANGED, 0);
    }

    private void StartLongStayCheck()
    {
        _isResting = true;
        // Fires once, as the period is infinite; calling it again restarts the wait from zero.
        _longStayTime?.Change(TimeSpan.FromMilliseconds(LONG_STAY_THRESHOLD), Timeout.InfiniteTimeSpan);
    }

    private void StopLongStayCheck()
    {
        _isResting = false;
        _longStayTime?.Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    // Runs on a worker thread. By the time the main thread gets to it, the role may have set off.
    private void OnLongStayTimerElapsed(object? state) => Loom.RunOnMainThread(() =>
    {
        if (_isResting)
            _eventManager?.TriggerEvent(Trigger.ROLE_LONG_STAY);
    });

    private void ShowFootPrints()
    {
        foreach (ParticleSystem? prints in _footPrints)
        {
            if (prints != null)
                prints.Emit(1);
        }
    }

    private void PlaceOn(CellPos cell) => SetCurrentLocalPosition(GetLocalPositionByCellPos(cell) + Travel.InFront);

    /// <summary>
    /// Moves the picture below the root, so height stays apart from the place on the map. It also
    /// sets x and z to 0.
    /// </summary>
    private void Lift(float height) => _playerRootTransform?.LocalPosition = new Vector3(0, height, 0);

    private void Play(string animation, bool loop) => _playerSkeleton?.Player?.Set(0, animation, loop);
}
