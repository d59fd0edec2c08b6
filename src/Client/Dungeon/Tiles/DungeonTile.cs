using Engine;
using Engine.Animation;
using Engine.Scene;
using glib;
using Pbdef;

/// <summary>
/// Something that stands on a cell of a map, with its triggers. A main tile may have variants, one for each state, which are tiles
/// too: the one that shows supplies the triggers.
/// </summary>
public sealed class DungeonTile : Component
{
    private const string OnceDonePrefix = "[OnceDone]";

    /// <summary>Where it was authored; the saved progress knows it by this cell.</summary>
    public CellPos SourcePos;

    /// <summary>Where it stands. Left at (0, 0), both cells are read from the name "x|y" of its object or of the parent.</summary>
    public CellPos Pos;

    public bool InitInvisible;

    /// <summary>Anything but 0 keeps it from being the tile of its cell.</summary>
    public int TypeFlag;

    /// <summary>Names that bullets look for, each followed by ";".</summary>
    public string StringTag = "";

    /// <summary>Shown when an event switches to this variant.</summary>
    public SceneObject? StateEnterAni;

    /// <summary>The root animator.</summary>
    public Animator? StateChangeControll;

    public List<DungeonTileTrigger> Triggers = [];
    public List<DungeonTileSubObject> SubObjects = [];

    /// <summary>The variants, by state.</summary>
    public List<DungeonTile?> SubTiles = [];

    /// <summary>Shown only while the cell is clear of fog.</summary>
    public List<SceneObject?> InvisibleObjsOnMasking = [];

    /// <summary>The main tile of a variant.</summary>
    [NotAuthored]
    public DungeonTile? __parent;

    [NotAuthored]
    public DungeonTile? __current;

    [NotAuthored]
    public bool __removed;

    /// <summary>Bit 0: the tile has run in the current map-wide pass.</summary>
    [NotAuthored]
    public int __devFlag;

    [NotAuthored]
    public DungeonNpcEntity? __entity;

    private int _currentState = int.MinValue;
    private string? _sourcePosString;

    /// <summary>"x,y;", as conditions list the tiles that they expect.</summary>
    public string SourcePosString => _sourcePosString ??= $"{SourcePos};";

    public int CurrentState => _currentState;

    /// <summary>The variant of the current state, or the tile itself.</summary>
    public DungeonTile? Current => __current;

    public DungeonNpcEntity? NpcEntity => __entity;

    public int DevFlag => __devFlag;

    /// <summary>An event has put it in the place of another tile, for this visit.</summary>
    internal bool IsConverted { get; set; }

    internal DungeonTile Main => __parent != null ? __parent : this;

    internal bool IsMain => Main == this;

    /// <summary>Neither removed, which shows at once, nor destroyed, which shows at the end of the frame.</summary>
    internal bool IsOnMap => this != null && !__removed && !Main.__removed;

    internal bool HasTriggers => Triggers.Count > 0 || SubTiles.Exists(variant => variant != null && variant.Triggers.Count > 0);

    public void Init()
    {
        __current = this;
        DungeonMapUtil.AutoSetMapObjectLayer(GetMainStateChangeControl());

        // An NPC that has never been active has not linked itself.
        this.Get<DungeonNpcEntity>()?.LinkToTile();
    }

    public override void Destroying()
    {
        __parent = null;
        __current = null;
        _sourcePosString = null;
        StateEnterAni = null;
        StateChangeControll = null;
        Triggers.Clear();
        SubObjects.Clear();
        SubTiles.Clear();
        InvisibleObjsOnMasking.Clear();
    }

    public SceneObject? GetMainStateChangeControl() => StateChangeControll != null ? StateChangeControll.Owner : null;

    /// <summary>Shows the variant of a state, or none for a state without one. The state that it has already changes nothing.</summary>
    /// <param name="changeScript">An animator script with the targets "Old", "New" and "Root".</param>
    public void InitTileState(int state, bool playEnterState, string? changeScript)
    {
        if (state == _currentState)
            return;

        DungeonTile? old = __current;
        _currentState = state;
        __current = state >= 0 && state < SubTiles.Count ? SubTiles[state] : this;
        for (int i = 0; i < SubTiles.Count; i++)
            SubTiles[i]?.Owner.Active = i == state;

        if (playEnterState && __current?.StateEnterAni is { } entering && MayShow(entering))
            entering.Active = true;
        SetRootAnimatorTrigger(DungeonAnimatorNames.SwitchTo + state);
        SetRootAnimatorInteger(DungeonAnimatorNames.CurState, state);
        AnimatorScript.Run(changeScript, target => target switch
        {
            "Old" => old,
            "New" => __current,
            "Root" => __parent,
            _ => null,
        });
    }

    /// <summary>Runs an animator script with the targets "Current", "Root" and "StateControl".</summary>
    public void SetAnimatorVariable(string? script) => AnimatorScript.Run(script, target => target switch
    {
        "Current" => __current,
        "Root" => __parent,
        "StateControl" => StateChangeControll,
        _ => null,
    });

    public void SetRootAnimatorInteger(string varName, int value) => StateChangeControll?.SetInt(varName, value);

    public void SetRootAnimatorBool(string varName, bool value) => StateChangeControll?.SetBool(varName, value);

    public void SetRootAnimatorFloat(string varName, float value) => StateChangeControll?.SetFloat(varName, value);

    public void SetRootAnimatorTrigger(string varName) => StateChangeControll?.SetTrigger(varName);

    /// <param name="onActiveCallback">Gets each object that this shows.</param>
    public void CheckInvisibleObjsOnMasking(bool cleared, Action<SceneObject>? onActiveCallback)
    {
        foreach (SceneObject? masked in InvisibleObjsOnMasking)
        {
            if (masked == null || masked.Active == cleared)
                continue;
            masked.Active = cleared;
            if (cleared)
                onActiveCallback?.Invoke(masked);
        }
    }

    /// <summary>Shows a copy of an effect on the tile for some seconds.</summary>
    public SceneObject? PlayAnimationOnCell(SceneObject? template, float maxDurationTime)
    {
        if (template == null)
            return null;

        SceneObject effect = ObjectUtils.InstantiateObjectAndSetToRaw(template, Transform);
        DungeonMapUtil.AutoSetMapObjectLayer(effect);
        this.GetAbove<AutoSetSortingOrderByYOffset>(inactive: true)?.AddObject(effect);
        Destroy(effect, maxDurationTime);
        return effect;
    }

    /// <summary>Gives the tile and its variants a cell.</summary>
    internal void StandOn(CellPos cell)
    {
        Pos = cell;
        foreach (DungeonTile? variant in SubTiles)
            variant?.Pos = cell;
    }

    // What is saved for the cell of a converted tile is about the one before it, which may stand elsewhere.
    internal void SavePos(IDungeonMapClientExtraDataChangeManager progress)
    {
        if (!IsConverted)
            progress.PushPosShift(SourcePos, Pos);
    }

    internal void SaveState(IDungeonMapClientExtraDataChangeManager progress, int state)
    {
        if (!IsConverted)
            progress.PushStateShift(SourcePos, state);
    }

    /// <summary>What is named "[OnceDone]..." is kept for those who have finished this dungeon before.</summary>
    private static bool MayShow(SceneObject entering) =>
        !entering.Name.StartsWith(OnceDonePrefix, StringComparison.Ordinal)
        || G.S.DataSystem.Get(DungeonMapUtil.GetCurrentMapIdKey()) is not uint id
        || G.S.DataSystem.Get(DungeonMapUtil.FormatDungeonDetailDataKey(id)) is not UserDungeonItemDetailRsp { OnceDone: false };
}
