using System.Collections;
using System.Numerics;
using Engine;
using Engine.Animation;
using Engine.Scene;
using Engine.Tweening;

/// <summary>
/// Makes the tile on its object an NPC: script functions of its type drive it, and it can walk, taking its blocked cell along.
/// </summary>
public sealed class DungeonNpcEntity : Component
{
    /// <summary>A field object, <c>Func&lt;CellPos, Tween&gt;</c>, that replaces the animation of a step.</summary>
    public const string FIELD_KEY__MOVETWEENERCREATOR = "__MoveTweenerCreator__";

    /// <summary>A field object, <see cref="Action"/>, that is called after every step.</summary>
    public const string FIELD_KEY__TILE_POS_CHANGE_CALLBACK = "__TilePosChangeCallback__";

    /// <summary>Selects the script functions.</summary>
    public string EntityType = "";
    public string EntityId = "";
    public int EntityFlag;

    /// <summary>Names that bullets look for, each followed by ";".</summary>
    public string StringTag = "";
    public bool Barrier = true;

    /// <summary>For these the script function "OnEventTrigger" is called.</summary>
    public DungeonTileTriggerType[] SubscribeTriggerTypes = [];

    // Authored values for the script functions.
    public int[] MemberInts = [];
    public Cell[] MemberCells0 = [];
    public Cell[] MemberCells1 = [];
    public Vector3[] MemberPositions = [];
    public string[] MemberStrings = [];
    public DungeonTile?[] MemberTiles = [];
    public DungeonTileEvent[] MemberEvents = [];

    private readonly Dictionary<string, object?> _fieldObjects = [];
    private readonly List<CellPos> _currentMarchingPathList = [];
    private DungeonTile? _tile;
    private GTileMap? _tileMap;
    private Animator? _animator;
    private Transform? _transform;
    private DungeonTileActionExecContext? _eventExecContext;
    private float _walkTimeUnit = 0.2f;
    private Tween? _currentMoveTween;
    private Action<DungeonNpcEntity>? _onMoveEndCallBack;

    public DungeonTile? Tile => _tile;

    public DungeonTileActionExecContext? EventExecContext => _eventExecContext;

    private bool IsStepping => _currentMoveTween is { IsDone: false };

    public override void Created() => LinkToTile();

    /// <summary>Calls the script function "Init".</summary>
    public void Init(DungeonTileActionExecContext eventExecContext)
    {
        _eventExecContext = eventExecContext;
        _tileMap = eventExecContext.MapManager.GetTileMapByName("");
        CallScript("Init", eventExecContext);
    }

    public override void Discarded() => Destroying();

    public override void Destroying()
    {
        _currentMoveTween?.Kill();
        _tile?.__entity = null;
        _fieldObjects.Clear();
        _currentMarchingPathList.Clear();
        _onMoveEndCallBack = null;
        _tileMap = null;
        _animator = null;
        _transform = null;
        _eventExecContext = null;
        MemberTiles = [];
        MemberEvents = [];
    }

    /// <summary>Calls the script function "OnEventTrigger", which finds the type in the map's system variables.</summary>
    public void OnEventTrigger(DungeonTileActionExecContext eventExecContext, DungeonTileTriggerType triggerType) =>
        CallScript("OnEventTrigger", eventExecContext);

    public object? GetFieldObj(string name) => _fieldObjects.GetValueOrDefault(name);

    public void SetFieldObj(string name, object? obj) => _fieldObjects[name] = obj;

    /// <summary>Adds to the list of that name, which is made when the name holds nothing.</summary>
    public void AddFieldObj(string name, object? obj)
    {
        if (GetFieldObj(name) is null)
            SetFieldObj(name, new List<object?>());
        GetFieldList(name)?.Add(obj);
    }

    public void RemoveFieldObj(string name, object? obj) => GetFieldList(name)?.Remove(obj);

    public void SetTileMap(GTileMap? tileMap) => _tileMap = tileMap;

    /// <summary>It gets the triggers "MoveStart" and "MoveEnd".</summary>
    public void SetAnimator(Animator? animator) => _animator = animator;

    /// <summary>What moves in a walk, if not the NPC's own object. It must lie in the space of the role's parent.</summary>
    public void SetTargetTransform(Transform? transform) => _transform = transform;

    public void SetWalkTimeUnit(float timeUnit) => _walkTimeUnit = timeUnit;

    public Tween CreateMoveTweener(CellPos targetPos)
    {
        if (GetFieldObj(FIELD_KEY__MOVETWEENERCREATOR) is Func<CellPos, Tween> create)
            return create(targetPos);

        Transform walker = _transform != null ? _transform : Transform;
        Vector3 start = walker.LocalPosition;
        Vector3 end = _eventExecContext?.RoleController.ConvertCellToLocalPosition(targetPos) ?? start;
        return Travel.Over(_walkTimeUnit, share => walker.LocalPosition = Vector3.Lerp(start, end, share) + Travel.InFront)
            .OnStart(() => _animator?.SetTrigger("MoveStart"))
            .OnComplete(() => _animator?.SetTrigger("MoveEnd"));
    }

    /// <param name="ignoreRoot">Needed by an NPC that blocks its own cell.</param>
    public void MoveToTarget(CellPos targetPos, Action<DungeonNpcEntity>? onMoveEndCallBack, bool ignoreRoot)
    {
        if (_tile != null)
            MoveToByPath(targetPos, _tileMap?.FindPathBetween(_tile.Pos, targetPos, ignoreRoot), onMoveEndCallBack);
    }

    /// <summary>Starts a walk, or redirects the present one after its step. It ends before a cell that is blocked.</summary>
    public void MoveToByPath(CellPos targetPos, List<CellPos>? movePaths, Action<DungeonNpcEntity>? onMoveEndCallBack)
    {
        if (movePaths is null || _tile == null)
            return;
        _onMoveEndCallBack = onMoveEndCallBack;
        Travel.Redirect(_currentMarchingPathList, movePaths, _tile.Pos, IsStepping);
        CheckMoveStart();
    }

    internal void LinkToTile()
    {
        _tile = this.Get<DungeonTile>();
        _tile?.__entity = this;
    }

    /// <summary>Passes a trigger on to the script, if the NPC subscribes to it.</summary>
    internal void Notify(DungeonTileActionExecContext context, DungeonTileTriggerType triggerType)
    {
        if (this != null && Array.IndexOf(SubscribeTriggerTypes, triggerType) >= 0)
            OnEventTrigger(context, triggerType);
    }

    /// <summary>An array is a list too, but cannot grow.</summary>
    private IList? GetFieldList(string name) => GetFieldObj(name) is IList { IsFixedSize: false } list ? list : null;

    private void CallScript(string function, DungeonTileActionExecContext context) =>
        context.RtFunctionManager.CallNpcEntityRtFunction(function, context, _tile!, this);

    private void CheckMoveStart()
    {
        if (IsStepping)
            return;

        if (_currentMarchingPathList is [var next, ..] && _tileMap?.IsWalkable(next) == true)
        {
            _currentMoveTween = CreateMoveTweener(next).OnComplete(CompleteStep);
            return;
        }

        // The callback may start the next walk, with a callback of its own.
        Action<DungeonNpcEntity>? onMoveEnd = _onMoveEndCallBack;
        _onMoveEndCallBack = null;
        _currentMarchingPathList.Clear();
        Guarded.Run(onMoveEnd, this, this);
    }

    private void CompleteStep()
    {
        _animator?.SetTrigger("MoveEnd");
        _currentMoveTween = null;
        if (_eventExecContext is not { Destroyed: false } context || _tile is not { IsOnMap: true } tile)
            return;

        if (_currentMarchingPathList is [var entered, ..])
        {
            // A batch that ended within the step would leave a wall behind.
            using IDisposable? batch = (context.ExtraDataManager as DungeonMapClientExtraDataChangeManager)?.HoldBatch();
            _currentMarchingPathList.RemoveAt(0);
            CellPos left = tile.Pos;
            bool isPassable = _tileMap?.IsWalkable(left) == true;
            context.MapManager.MoveTile(tile, entered, resetTransform: false);
            tile.SavePos(context.ExtraDataManager);
            context.MapManager.ChangeNavLayerState("", left, walkable: true);
            context.MapManager.ChangeNavLayerState("", entered, isPassable);
            Guarded.Run(GetFieldObj(FIELD_KEY__TILE_POS_CHANGE_CALLBACK) as Action, this);
        }
        CheckMoveStart();
    }
}
