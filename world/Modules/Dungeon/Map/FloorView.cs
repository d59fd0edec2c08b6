using Engine.Input;
using static Facing;

/// <summary>One visit to a floor: it loads the map, and adds zoom, the walker's facing, the marks of his way and lit clouds.</summary>
public sealed class FloorView : ScriptComponent, IScroll
{
    private const float LeastZoom = 0.6f, MostZoom = 1.3f, ZoomOfNotch = 1.1f;

    /// <summary>Where the things begin in the view's sorting orders. The map's own choice would lie above the curtain.</summary>
    private const int ThingOrders = 20;

    public DungeonMapController map = null!;

    /// <summary>The parent of the map, whose scale is the zoom.</summary>
    public Transform lens = null!;
    public Transform walker = null!;

    /// <summary>The part of the walker that is mirrored.</summary>
    public Transform facing = null!;
    public Prop figure = null!;

    /// <summary>Around the cell on which the walker rests.</summary>
    public SceneObject ring = null!;
    public WayMarks marks = null!;

    /// <summary>While the curtain falls nothing may begin any more: its window would open over what comes after the floor.</summary>
    public bool isLeft;

    /// <summary>An event has the player's attention: its window is open, or may open at any moment.</summary>
    public bool isTaken;

    /// <summary>What begins when the floor is free.</summary>
    private readonly Queue<Action> _waiting = [];
    private bool _hasEyeOpened;
    private CloudLayer? _clouds;
    private FloorHudPart? _hud;
    private Vector2 _floorSize;
    private float _walkerX;
    private bool _wasWalking;

    /// <summary>Neither the eye nor a window, such as the question whether to leave, covers the floor, and no event is about to.</summary>
    private bool IsFree => _hasEyeOpened && !isTaken && UIManager.GetCurrentShowPanel() == DungeonModule.WindowId;

    private bool IsWalking => map.GetIntValue(DungeonMapCommonVariableNames.ROLE_MARCHING) != 0;

    public override void OnEnabled() => Gestures.Pinch += OnPinch;

    public override void OnDisabled() => Gestures.Pinch -= OnPinch;

    public override void OnFrame()
    {
        while (IsFree && _waiting.TryDequeue(out Action? begin))
            begin();

        if (_clouds == null)
            return;

        if (_clouds.Refresh())
            _hud!.ShowExplored(_clouds.ClearedShare);

        // Whatever the zoom and the window, any cell can be dragged to the middle, and no further.
        map.MapAssetsHolder!.DragingArea!.SizeDelta = _floorSize + ((RectTransform)Transform).Rect.Size / lens.LocalScale.X;
        FaceTheWay();
        FollowTheWalk();
        ring.Active = Vector3.Distance(walker.LocalPosition, map.EventExecContext.RoleController.GetCurrentLocalPositionByCellPos()) < LeastMove;
    }

    public void Load(DUNGEON_CONF floor, UserDungeonItemDetailRsp detail, FloorHudPart hud)
    {
        this.Get<DynamicCanvasSortOrder>()!.InitAfterParentSet();
        map.ForegroundOrders = ThingOrders;
        map.OnMapInitComplete.Add(() => Begin(floor, hud));
        map.RefreshMapDetailData(detail);
        map.LoadMap(floor.Id, floor.BattleMap, lens, walker);
    }

    /// <summary>Calls at once, or as soon as nothing covers the floor or is about to.</summary>
    public void WhenFree(Action begin)
    {
        if (IsFree)
            begin();
        else
            _waiting.Enqueue(begin);
    }

    public void NoteEyeOpened() => _hasEyeOpened = true;

    /// <summary>Ends the walk with the hop that is under way.</summary>
    public void Halt()
    {
        if (_wasWalking)
            map.NavigateRoleToCell(map.EventExecContext.NextCell(), null);
    }

    public void Face(Transform thing) => facing.Face(walker.Parent!.PointToLocal(thing.Position).X - walker.LocalPosition.X);

    /// <summary>Moves only his picture, to just in front of the thing.</summary>
    public void DrawWalkerTo(DungeonTile thing, float seconds) =>
        walker.TweenLocalPosition(thing.Transform.LocalPosition - Vector3.UnitY * LeastMove, seconds);

    public void Scroll(PointerEvent pointer) => Zoom(MathF.Pow(ZoomOfNotch, pointer.Scroll.Y));

    private void Begin(DUNGEON_CONF floor, FloorHudPart hud)
    {
        DungeonMapAssetsHolder parts = map.MapAssetsHolder!;
        marks.LieOn(parts.TerrainLayer!);
        _floorSize = parts.DragingArea!.SizeDelta;
        _walkerX = walker.LocalPosition.X;
        _clouds = new CloudLayer(map, parts.Get<FloorClouds>()!, walker);
        _hud = hud;
        hud.ShowFloor(floor, parts.GetAllBelow<FloorGoal>());
        map.OnCellTapped.Add(AnswerTap);
    }

    /// <summary>The map itself is silent on taps beyond the floor, where the same clouds lie, and on scenery beside the walker.</summary>
    private void AnswerTap(CellPos cell)
    {
        DungeonMapWarFogManager fog = map.MapAssetsHolder!.warFogManager!;
        if (!fog.IsCellHasState(cell))
            DungeonMapController.ShowCanNotReachTips(DungeonMapController.FogTip);
        else if (!IsWalking && fog.GetWarFogCellState(cell) && !map.EventExecContext.NavMapDefault.GetTileState(cell.x, cell.y))
            marks.Flash(cell);
    }

    /// <summary>Unlike the wheel, a gesture is heard also under a window.</summary>
    private void OnPinch(float factor)
    {
        if (UiHits.Top(Gestures.Center)?.Transform.IsBelow(Transform) == true)
            Zoom(factor);
    }

    private void Zoom(float factor)
    {
        float zoom = Math.Clamp(lens.LocalScale.X * factor, LeastZoom, MostZoom);
        lens.LocalScale = new Vector3(zoom, zoom, 1);
    }

    private void FaceTheWay()
    {
        facing.Face(walker.LocalPosition.X - _walkerX);
        _walkerX = walker.LocalPosition.X;
    }

    private void FollowTheWalk()
    {
        bool isWalking = IsWalking;
        if (isWalking)
            marks.Show(map);
        if (isWalking == _wasWalking)
            return;

        _wasWalking = isWalking;
        if (isWalking)
        {
            map.MapCamera.StartRoleFollowingMode();
        }
        else
        {
            marks.Hide();
            map.SaveProgress(sync: true);
        }
    }
}
