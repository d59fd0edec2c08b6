/*
 * Turns pointer events into taps on cells, and taps into walks of the role. OnPointerClick sifts
 * out drags, pinches and taps at a bad moment, finds the cell and asks the fog; Tap then publishes
 * the target in runtime variables, raises USER_CLICK and, unless a trigger stops it, calls
 * NavigateRoleToCell. Taps are taken only while the switch is on and no hold is open, and only
 * some time after they resumed. The sinking of a tapped cell is one shared tween, which must be
 * ended before anything else moves what it holds.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;
using Engine.Time;
using Engine.Tweening;
using Engine.UI;
using static DungeonMapCommonVariableNames;

// From a tap to a walk.
public partial class DungeonMapController
{
    /// <summary>The key of what a tap into the fog says.</summary>
    public const string FogTip = "Mission.CantArriveWithFog";

    /// <summary>
    /// In the units of the pointer's position. A finger that ends 20 away from its press is neither
    /// a tap nor a drag that frees the camera.
    /// </summary>
    private const float ClickReach = 15;
    private const float DragReach = 25;

    /// <summary>Seconds for which taps are still ignored after they were switched on.</summary>
    private const float ClickPause = 0.5f;
    private const float SinkSeconds = 0.16f;
    private const float SinkDepth = 0.22f;

    private readonly HoldCounter _clickHolds;
    private bool _clickEnabled = true;
    /// <summary>
    /// Starts at minus infinity so that the first tap does not have to wait for ClickPause.
    /// </summary>
    private float _lastClickEnableTime = float.NegativeInfinity;
    private Vector2 _mouseClickStartPos;
    private bool _isPinching;
    private Tween? _lastTileSinkTween;

    public bool ClickEnabled
    {
        get => _clickEnabled && !_clickHolds.IsHeld;
        // Switching on does not help while a hold is open: the getter needs both, and the pause is
        // then not restarted.
        set
        {
            _clickEnabled = value;
            NoteWhenClicksResume();
        }
    }

    private static Camera? UiCamera => Global.canvas?.UiCamera ?? Global.uiCamera;

    public static void ShowCanNotReachTips(string key) => GlobalScrollingTips.Instance.ShowTips(Language.GetText(key));

    /// <summary>Keeps taps off the map until the result is disposed. Dialogues, battles and movements may overlap in any order.</summary>
    public IDisposable HoldClicks() => _clickHolds.Hold();

    void IPointerDown.PointerDown(PointerEvent pointer) => OnPointerDown(pointer);

    void IPointerClick.PointerClick(PointerEvent pointer) => OnPointerClick(pointer);

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);

    public void OnPointerDown(PointerEvent eventData)
    {
        // The finger that rests while the other one pinches would pass for a tap.
        _isPinching = Gestures.Fingers.Count > 1;
        if (ClickEnabled)
            _mouseClickStartPos = eventData.Position;
    }

    public void OnPointerClick(PointerEvent eventData)
    {
        // With taps resumed at 10.0 seconds, one at 10.4 is dropped and one at 10.5 is taken. The
        // map must be initialized because the lines below use its parts without a check.
        bool takesClicks = IsOpen && _mapInitialized && ClickEnabled && !_dungeonMapCamera.IsCameraAnimating()
            && GameClock.RealNow - _lastClickEnableTime >= ClickPause;
        if (!takesClicks || _isPinching || Vector2.Distance(eventData.Position, _mouseClickStartPos) > ClickReach)
            return;

        CellPos cell = _mapAssetsHolder!.TerrainLayer!.WorldToCell(DungeonMapUtil.ScreenToWorld(UiCamera, eventData.Position));
        if (_mapWarFogManager!.GetWarFogCellState(cell))
            Tap(cell, _tileMap!);
        else if (_mapWarFogManager.IsCellHasState(cell))
            ShowCanNotReachTips(FogTip);
        // Listeners hear of the cell in all three cases, fogged or without a state too, and after
        // the triggers of the tap have run.
        OnCellTapped.Invoke(cell);
    }

    /// <summary>Dragging ends the camera's following, unless a movement or an animation needs the view.</summary>
    public void OnDrag(PointerEvent eventData)
    {
        if (IsOpen && Vector2.Distance(eventData.Position, eventData.PressPosition) > DragReach
            && _dungeonMapCamera is { RoleFollowingMode: true, RoleFollowingTemp: false } && !_dungeonMapCamera.IsCameraAnimating())
        {
            _dungeonMapCamera.StopRoleFollowingMode();
        }
    }

    public void OnTouchStateChanged(bool isTouching)
    {
        if (isTouching)
        {
            // A new touch within ClickPause of the last one cancels the pending call, so scripts
            // hear only of a touch that was really the last.
            CancelCalls(SetClickEventEnable);
            HideTempPopupUis();
        }
        else
        {
            CallLater(SetClickEventEnable, ClickPause);
        }
    }

    /// <summary>The map is being pinched.</summary>
    [ForScripts]
    public void OnOprRootScaleValueChanged(Vector2 currentScaleValue)
    {
    }

    /// <summary>The last touch ended a moment ago.</summary>
    [ForScripts]
    public void SetClickEventEnable()
    {
    }

    /// <summary>A drag or a pinch begins.</summary>
    [ForScripts]
    public void HideTempPopupUis()
    {
    }

    public void NavigateRoleToCell(CellPos cellPos, Action? callback)
    {
        if (!IsOpen || _tileMap is not { } grid)
            return;
        CellPos from = _roleController.CurrentCellPosToPathFinding;
        // The search also answers a path when the cell cannot be reached, namely to the nearest
        // one, so IsPathReachable has to judge it. The role itself may stand on a blocked cell,
        // hence ignoreRoot.
        List<CellPos> path = grid.FindPathBetween(from, cellPos, ignoreRoot: true);
        NavigateRoleByPath(grid.IsPathReachable(path, cellPos.x, cellPos.y, 1), from.DirectionOf(cellPos) != 0, cellPos, path, callback);
    }

    /// <summary>
    /// The callback goes along with the walk only; where the role cannot arrive, a tip is shown and
    /// the callback is not called.
    /// </summary>
    public void NavigateRoleByPath(bool canArrive, bool isNeighbor, CellPos cellPos, List<CellPos>? movePaths, Action? onMoveEndCallBack)
    {
        if (canArrive)
            _roleController.MoveToByPath(true, isNeighbor, cellPos, movePaths, onMoveEndCallBack);
        else
            ShowCanNotReachTips("Mission.CantArrive");
    }

    /// <summary>Lets a walkable cell dip for a moment, with its tile and with the role if that rests on it.</summary>
    public void DoCellSink(CellPos cellPos)
    {
        if (!IsOpen || _tileMap?.IsWalkable(cellPos) != true)
            return;

        // The old dip must be undone before the resting places are read below, or a second tap
        // halfway down would take the sunken place for the resting one.
        KillLastSinkTween(complete: true);
        Transform? tile = GetTileByPos(cellPos)?.Transform;
        Transform? ground = _mapAssetsHolder!.TerrainLayer!.Transform.FindChild(cellPos.ObjectName);
        Transform? role = RoleRests() ? _role : null;
        Vector3 tileAt = tile?.LocalPosition ?? default;
        Vector3 groundAt = ground?.LocalPosition ?? default;
        Vector3 roleAt = role?.LocalPosition ?? default;
        _lastTileSinkTween = Tween.Value(static () => 0f, Show, 1f, SinkSeconds);

        bool RoleRests() => _roleController.CurrentCellPos == cellPos && !_roleController.IsRoleMarching;

        void Show(float share)
        {
            // Goes down and up again evenly: a share of 0.25 gives 0.11, 0.5 the full 0.22, and 1
            // gives 0, so that all ends where it began.
            Vector3 dip = Vector3.UnitY * -SinkDepth * (1 - Math.Abs(2 * share - 1));
            tile?.LocalPosition = tileAt + dip;
            ground?.LocalPosition = groundAt + dip;
            // Once the role has set off it is let go for the rest of the dip, which would
            // otherwise pull it back to its old place.
            if (!RoleRests())
                role = null;
            role?.LocalPosition = roleAt + dip;
        }
    }

    /// <param name="complete">Whether what has sunk is put back.</param>
    public void KillLastSinkTween(bool complete)
    {
        _lastTileSinkTween?.Kill(complete);
        _lastTileSinkTween = null;
    }

    private void Tap(CellPos cell, GTileMap grid)
    {
        DoCellSink(cell);
        CellPos from = _roleController.CurrentCellPosToPathFinding;
        // The role's own cell counts as reached and as a neighbour without a search.
        bool canArrive = from == cell || grid.IsPathReachable(grid.FindPathBetween(from, cell, ignoreRoot: false), cell.x, cell.y, 1);
        bool isNeighbor = from == cell || from.DirectionOf(cell) != 0;
        // The variables must be set before the trigger is raised, since its conditions and actions
        // may read them.
        PushIntValue(TARGET_TILE_COORD_X, cell.x);
        PushIntValue(TARGET_TILE_COORD_Y, cell.y);
        PushIntValue(TARGET_TILE_CAN_ARRIVE, canArrive ? 1 : 0);
        PushIntValue(TARGET_TILE_IS_NEIGHBOR, isNeighbor ? 1 : 0);
        // The walk searches its path again, because the triggers may have changed the map since
        // the search above.
        if (TriggerCellEvent(cell, DungeonTileTriggerType.USER_CLICK))
            NavigateRoleToCell(cell, null);
        else
            _roleController.ClearCompleteCallback();
    }

    private void NoteWhenClicksResume()
    {
        if (ClickEnabled)
            _lastClickEnableTime = GameClock.RealNow;
    }
}
