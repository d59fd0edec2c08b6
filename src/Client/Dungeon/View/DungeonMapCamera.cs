/*
 * Turns points and cells of the map into positions of the map's root, and has the touch script
 * move the root there. While following is on, Update pans towards the role again and again; a tour
 * runs as a routine instead, and holds that following and the player's touch off until its last
 * stop is over. Flags keep what callers have set and hold counters lie over them, so a passing
 * hold never overwrites a setting. Init comes first: before it, and after Destroy, no pan or tour
 * starts.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Engine.Routines;
using glib;

/// <summary>Keeps the role in view, and plays looks and tours over the map, by panning the map's root.</summary>
public sealed class DungeonMapCamera : IDungeonMapCamera
{
    private const float FollowSeconds = 0.25f;
    /// <summary>
    /// Measured in units of the root's local position. It keeps Update from starting a new tween
    /// each frame once the role is in place.
    /// </summary>
    private const float CloseEnough = 1;
    /// <summary>
    /// Subtracted after scaling, so the role stands equally far below the middle at every zoom.
    /// </summary>
    private const float RoleBelowMiddle = 50;

    public readonly Signal OnFollowModeChanged = new();

    private readonly HoldCounter _disabledHolds;
    private readonly HoldCounter _followingHolds;
    private readonly HoldCounter _animationHolds = new();
    private DungeonMapController? _mapController;
    private DungeonMapRoleController? _roleController;
    private MapMultiTouch? _touchScript;
    private IRoutine? _routineExecutor;
    private bool _roleFollowingTemp;
    private bool _roleFollowingMode;
    /// <summary>
    /// Starts false, so Update follows nobody until a caller sets Enable.
    /// </summary>
    private bool _followEnable;

    public DungeonMapCamera()
    {
        // Field initializers cannot refer to an instance method, so these two counters are made
        // here.
        _disabledHolds = new HoldCounter(CheckTouchEnable);
        _followingHolds = new HoldCounter(CheckTouchEnable);
    }

    public bool Enable
    {
        get => _followEnable && !_disabledHolds.IsHeld;
        set => Switch(ref _followEnable, value);
    }

    public bool RoleFollowingMode => _roleFollowingMode;

    public bool RoleFollowingTemp => _roleFollowingTemp || _followingHolds.IsHeld;

    public MapMultiTouch? TouchScript => _touchScript;

    public Vector3 CurrentLookAtPosition => _touchScript?.OperateTarget.LocalPosition ?? default;

    public void Init(
        IRoutine routineExecutor, DungeonMapController mapController, DungeonMapRoleController roleController, MapMultiTouch touchScript)
    {
        _routineExecutor = routineExecutor;
        _mapController = mapController;
        _roleController = roleController;
        _touchScript = touchScript;
        CheckTouchEnable();
    }

    public void Update()
    {
        // Each call replaces the running pan by one that starts where the root is now, so the root
        // trails a walking role rather than finishing an outdated pan.
        if (IsCameraFollowing())
            FollowRoleOnce();
    }

    public void Destroy()
    {
        _routineExecutor = null;
        _mapController = null;
        _roleController = null;
        // A tour that is still stepped after this moves nothing more, but its using blocks keep
        // the holds they took and release them at its end.
        _touchScript = null;
        OnFollowModeChanged.RemoveAll();
    }

    /// <summary>
    /// Enable outranks both kinds of following. Their flags stay as they are meanwhile, so
    /// following resumes by itself when the last disabling hold ends.
    /// </summary>
    public bool IsCameraFollowing() => Enable && (_roleFollowingMode || RoleFollowingTemp);

    public bool IsCameraAnimating() => _animationHolds.IsHeld;

    public void StartRoleFollowingTemp() => Switch(ref _roleFollowingTemp, true);

    public void StopRoleFollowingTemp() => Switch(ref _roleFollowingTemp, false);

    public void StartRoleFollowingMode() => SetFollowingMode(true);

    public void StopRoleFollowingMode() => SetFollowingMode(false);

    public void ToggleRoleFollowingMode() => SetFollowingMode(!_roleFollowingMode);

    /// <summary>Called after every switch of the camera.</summary>
    [ForScripts]
    public void CheckTouchEnable()
    {
    }

    public Vector3 GetRoleLookAtTargetPos() => TranslateToMoveVec(_roleController?.GetCurrentLocalPosition() ?? default);

    /// <summary>The position of the map's root that shows a point of the map a little below the middle.</summary>
    public Vector3 TranslateToMoveVec(Vector3 localPosition) => Centring(localPosition) - Vector3.UnitY * RoleBelowMiddle;

    /// <summary>
    /// Does not ask Enable, so it pans even while following is off. Tour depends on this to come
    /// back under its own hold.
    /// </summary>
    public void FollowRoleOnce() => PanTo(GetRoleLookAtTargetPos(), animate: true, killLast: true);

    public void LoopAtPositionOnce(Vector3 localPosition, bool animate, bool killLast) =>
        PanTo(TranslateToMoveVec(localPosition), animate, killLast);

    public void WaitFollowRoleOnce() => _routineExecutor?.StartRoutine(DoWaitFollowRoleOnceInRoutine());

    /// <summary>
    /// Without a routine executor nothing starts, and onComplete is not called either.
    /// </summary>
    public void PlayCameraAnimation_PosListTurns(
        List<CellPos> evtTargetPosList, bool restoreOnComplete, float turnMoveSec, float turnStaySec, Action? onComplete) =>
        _routineExecutor?.StartRoutine(
            DoPlayCameraAnimation_PosListTurns(evtTargetPosList, restoreOnComplete, turnMoveSec, turnStaySec, onComplete));

    /// <summary>
    /// The cell is converted at the call, with the scale that the root has then.
    /// </summary>
    public void PlayCameraAnimation_LookAt(
        CellPos evtTargetPos, bool restoreOnComplete, float turnMoveSec, float turnStaySec, Action? onComplete) =>
        PlayCameraAnimation_LookAtPosition(CentringCell(evtTargetPos), restoreOnComplete, turnMoveSec, turnStaySec, onComplete);

    public void PlayCameraAnimation_LookAtPosition(
        Vector3 targetPos, bool restoreOnComplete, float turnMoveSec, float turnStaySec, Action? onComplete) =>
        _routineExecutor?.StartRoutine(
            DoPlayCameraAnimation_LookAtPosition(targetPos, restoreOnComplete, turnMoveSec, turnStaySec, onComplete));

    /// <summary>
    /// The list is copied at the call, so the caller may change it afterwards. Select converts a
    /// cell only when the tour reaches it, with the scale of that moment.
    /// </summary>
    public IEnumerator DoPlayCameraAnimation_PosListTurns(
        List<CellPos> evtTargetPosList, bool restoreOnComplete, float turnMoveSec, float turnStaySec, Action? onComplete) =>
        Tour(evtTargetPosList.ToArray().Select(CentringCell), restoreOnComplete, turnMoveSec, turnStaySec, onComplete);

    public IEnumerator DoPlayCameraAnimation_LookAtPosition(
        Vector3 targetPos, bool restoreOnComplete, float turnMoveSec, float turnStaySec, Action? onComplete) =>
        Tour([targetPos], restoreOnComplete, turnMoveSec, turnStaySec, onComplete);

    public IEnumerator DoWaitFollowRoleOnceInRoutine()
    {
        // The role's position is read after the wait, so moves made during this frame count.
        yield return Wait.EndOfFrame();
        FollowRoleOnce();
    }

    /// <summary>Keeps the camera from following until all who asked for it have disposed the result.</summary>
    internal IDisposable HoldDisabled() => _disabledHolds.Hold();

    /// <summary>Follows the role until all who asked for it have disposed the result.</summary>
    internal IDisposable HoldFollowing() => _followingHolds.Hold();

    private IEnumerator Tour(IEnumerable<Vector3> stops, bool comesBack, float moveSeconds, float staySeconds, Action? onComplete)
    {
        // The holds end also when a step throws or the enumerator is disposed. Without a touch
        // script the third is null, which using accepts.
        using (_animationHolds.Hold())
        using (HoldDisabled())
        using (_touchScript?.HoldTouch())
        {
            foreach (Vector3 stop in stops)
            {
                _touchScript?.MoveToTarget(stop.To2D(), moveSeconds, killLast: true);
                // MoveToTarget returns at once, so the wait has to cover pan and stay: 0.5 and 1
                // make 1.5 seconds for each stop.
                yield return Wait.Seconds(moveSeconds + staySeconds);
            }
            // Only started here, not waited for: onComplete runs while the root is still on its
            // way back.
            if (comesBack)
                FollowRoleOnce();
        }
        // Comes after the tour's own holds are released, so the callback does not find them in
        // force.
        onComplete?.Invoke();
    }

    private void PanTo(Vector3 target, bool animate, bool killLast)
    {
        if (Vector3.Distance(target, CurrentLookAtPosition) <= CloseEnough)
            return;
        // An animated pan may go beyond the dragging area, while the direct move is clamped to it.
        if (animate)
            _touchScript?.MoveToTarget(target.To2D(), FollowSeconds, killLast);
        else
            _touchScript?.MoveToTargetDirectly(target.To2D());
    }

    /// <summary>
    /// Without a terrain layer the cell counts as the local origin.
    /// </summary>
    private Vector3 CentringCell(CellPos cell) => Centring(_mapController?.MapAssetsHolder?.TerrainLayer?.CellToLocal(cell) ?? default);

    /// <summary>
    /// The root moves against the point, by its scaled distance: at scale 2 the point (200, 100)
    /// gives (-400, -200, 0), and TranslateToMoveVec makes that (-400, -250, 0).
    /// </summary>
    private Vector3 Centring(Vector3 point) => (-point * (_touchScript?.OperateTarget.LocalScale ?? Vector3.One)) with { Z = 0 };

    private void SetFollowingMode(bool follows)
    {
        // The flag changes before the signal, so listeners read the new mode. They are told even
        // if it was already set.
        Switch(ref _roleFollowingMode, follows);
        OnFollowModeChanged.Invoke();
    }

    private void Switch(ref bool setting, bool value)
    {
        setting = value;
        CheckTouchEnable();
    }
}
