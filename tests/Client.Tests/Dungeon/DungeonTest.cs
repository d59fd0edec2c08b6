/*
 * Builds a map template in memory, ships it with its navigation files and runs it under a real
 * DungeonMapController. The constructor authors the yard, a test then adds tiles and blocked
 * cells, and Open calls Load, which ships the files and makes the controller, and Finish, which
 * hands over the server's record and waits. Shipping happens once per test, so later changes to
 * the template or the blocked cells do not reach the map. Map and Figure are null before Load and
 * are replaced by each further one, while Server and Notes last for the whole test, which lets
 * Reenter check what was saved.
 */
using System.Numerics;
using Engine;
using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.TileMaps;
using Engine.UI;
using glib;
using Pbdef;
using Protocol;

namespace Client.Tests;

/// <summary>
/// Base of tests on a dungeon map: a yard of cells from (1, 1) to (8, 5) with the role on (1, 2). A test puts tiles on it and then opens
/// it, from a real bundle and real navigation files. The layer "_water" is open everywhere in the yard.
/// </summary>
public abstract class DungeonTest : ClientTest
{
    protected const uint MapId = 7;
    /// <summary>
    /// Must match the bundle name and the asset name "Map" used in ShipFiles.
    /// </summary>
    protected const string TemplatePath = "Dungeons/Yard/Map";
    /// <summary>
    /// Ends both the second navigation layer's name in AuthorYard and the second file's name in
    /// ShipFiles, so the two have to change together.
    /// </summary>
    protected const string Water = "_water";

    protected static readonly CellPos Start = new(1, 2);
    protected static readonly CellPos[] Yard =
        [.. from x in Enumerable.Range(1, 8) from y in Enumerable.Range(1, 5) select new CellPos(x, y)];

    /// <summary>
    /// Cells left out of the default navigation file. ShipFiles reads the set once, and the water
    /// file ignores it.
    /// </summary>
    private readonly HashSet<CellPos> _blocked = [];
    private readonly Transform _screen;
    private bool _isShipped;

    protected DungeonTest()
    {
        Screen.SetSize(1334, 750, false);
        Translate("Mission.CantArrive = no way", "Mission.CantArriveWithFog = fog", "DungeonGaming.CarryRoleToDest.NoValidPath = no ride");
        // Tips is static and would otherwise carry over messages from the test before.
        Tips.Clear();
        // Sends ShowTips to NoteTip, so tests can read the messages. The replacement is not tied
        // to this instance, which is why Dispose has to lift it.
        Hotfixer.FixMethod(nameof(GlobalScrollingTips), nameof(GlobalScrollingTips.ShowTips), ((Delegate)NoteTip).Method);
        // The manifest has to be shipped before the loader is asked for it below.
        BundleTest.ShipManifest();
        Make<GameAssets>();
        BundleTest.Finish(AssetBundleManager.loader.LoadManifest());
        _screen = Make<Canvas>().Owner.Add<DynamicCanvasSortOrderMgr>().Transform;
        Template = AuthorYard();
        // Put hangs the tile on Template's first foreground layer, so this must follow AuthorYard.
        // Each map therefore has a tile on (1, 2) before a test adds its own.
        Put(Start).Owner.Add<DungeonTileFlagStore>().Get<DungeonTile>()!.TypeFlag = 1;
    }

    protected static List<string> Tips { get; } = [];

    /// <summary>
    /// Outlives the controller: Finish gives its record to each newly loaded map, so progress
    /// carries over a Reenter.
    /// </summary>
    protected ProgressServer Server { get; } = new();

    protected DungeonMapAssetsHolder Template { get; }

    protected DungeonMapController Map { get; private set; } = null!;

    protected TileMapPlayer Figure { get; private set; } = null!;

    /// <summary>What the events made by <see cref="Note"/> have written.</summary>
    protected List<string> Notes { get; } = [];

    protected DungeonTileActionExecContext Context => Map.EventExecContext;

    protected DungeonMapRoleController Role => (DungeonMapRoleController)Context.RoleController;

    protected GTileMap Grid => Context.NavMapDefault;

    protected IDungeonMapWarFogManager Fog => Context.WarFogManager;

    public override void Dispose()
    {
        GC.SuppressFinalize(this);
        Hotfixer.FixMethod(nameof(GlobalScrollingTips), nameof(GlobalScrollingTips.ShowTips), null);
        Server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Lists just the walkable cells; a blocked cell is recognised by its absence within the
    /// bounds.
    /// </summary>
    internal static NavMap NavFile(int left, int bottom, int right, int top, IEnumerable<CellPos> walkable)
    {
        var file = new NavMap { Bounds = new NavMapBound { LeftBottomX = left, LeftBottomY = bottom, RightTopX = right, RightTopY = top } };
        file.Tiles.AddRange(walkable.Select(cell => new NavMapTileItem { X = cell.x, Y = cell.y, V = 1 }));
        return file;
    }

    /// <summary>Reads "1,2 3,4".</summary>
    internal static List<CellPos> Cells(string cells) =>
        [.. cells.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(cell => CellPos.Parse(cell)!.Value)];

    protected static CellPos At(int x, int y) => new(x, y);

    protected static DungeonTileTrigger On(DungeonTileTriggerType type, params DungeonTileEvent[] events) =>
        new() { TriggerType = type, Events = events };

    /// <summary>
    /// Arguments left out become empty texts, zeros and the default cell, and empty cells give an
    /// empty list, not null.
    /// </summary>
    protected static DungeonTileEvent Event(
        DungeonTileEventType type, string script = "", string s0 = "", string s1 = "", string s2 = "",
        long l0 = 0, long l1 = 0, float f0 = 0, float f1 = 0, CellPos at = default, string cells = "") => new()
    {
        EventType = type, Script = script, String0 = s0, String1 = s1, String2 = s2,
        Long0 = l0, Long1 = l1, Float0 = f0, Float1 = f1, TargetPos0 = at, TargetPosList = Cells(cells),
    };

    /// <summary>
    /// Calls the function that Load registers as "Note", which adds the text to Notes. An event's
    /// run can thus be seen from outside.
    /// </summary>
    protected static DungeonTileEvent Note(string text) => Event(DungeonTileEventType.CALL_RT_FUNCTION, "Note", text);

    protected static DungeonTileEvent Throw() => Event(DungeonTileEventType.CALL_RT_FUNCTION, "Throw");

    protected static SceneObject Child(Component parent, string name)
    {
        using IDisposable authoring = SceneObject.Authoring();
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform, keepWorld: false);
        return child;
    }

    /// <summary>Gives a tile a variant for each state, with one trigger or none.</summary>
    protected static DungeonTile WithStates(DungeonTile tile, params DungeonTileTrigger?[] triggers)
    {
        // Variants are numbered from the present count, so a second call continues after "State 1"
        // with "State 2". A null trigger still adds a variant, which keeps the later ones at their
        // index.
        foreach (DungeonTileTrigger? trigger in triggers)
        {
            var variant = Child(tile, $"State {tile.SubTiles.Count}").Add<DungeonTile>();
            variant.Triggers = trigger is null ? [] : [trigger];
            tile.SubTiles.Add(variant);
        }
        return tile;
    }

    /// <summary>Gives a tile a root animator on a child, which also makes it a carrier.</summary>
    protected static DungeonTile WithAnimator(DungeonTile tile)
    {
        tile.StateChangeControll = Child(tile, "Carrier").Add<Animator>();
        return tile;
    }

    /// <summary>
    /// Steps after each input so that press, move and release are handled one at a time. Different
    /// points make a drag, equal ones a tap.
    /// </summary>
    protected static void Click(Vector2 down, Vector2 up)
    {
        InputFeed.MouseDown(down);
        Step();
        InputFeed.MouseMove(up);
        Step();
        InputFeed.MouseUp(up);
        Step();
    }

    protected DungeonTile Put(CellPos cell, params DungeonTileTrigger[] triggers)
    {
        var tile = Child(Template.ForegroundLayers[0], cell.ObjectName).Add<DungeonTile>();
        // The tile hangs on a foreground layer but takes its place from the terrain layer. That
        // works because both layers are children of MapRoot.
        tile.Transform.LocalPosition = Template.TerrainLayer!.CellToLocal(cell);
        tile.Triggers = [.. triggers];
        return tile;
    }

    /// <summary>
    /// Blocks the cell in the default navigation file only; it stays open in the water file.
    /// </summary>
    protected DungeonTile PutBlocking(CellPos cell, params DungeonTileTrigger[] triggers)
    {
        _blocked.Add(cell);
        return Put(cell, triggers);
    }

    protected void Block(string cells) => _blocked.UnionWith(Cells(cells));

    protected void PutVirtual(params DungeonTileTrigger[] triggers)
    {
        // Hangs on the template itself, not on a layer, and gets no cell. Its triggers are reached
        // through VirtualTiles.
        var tile = Child(Template, "Virtual").Add<DungeonTile>();
        tile.Triggers = [.. triggers];
        Template.VirtualTiles = [.. Template.VirtualTiles, tile];
    }

    protected void ShipFiles()
    {
        // Reenter comes through here again and must find the files of the first opening.
        if (_isShipped)
            return;
        _isShipped = true;
        var bundle = new BundleWriter("dungeons/yard");
        bundle.Add("Map", Template.Owner);
        BundleTest.ShipBundle(bundle.Name, bundle.ToBytes());
        // The bounds leave a margin around the yard's cells, x 1 to 8 and y 1 to 5. Blocked cells
        // are taken out here but not from the water file below.
        Ship($"TileMaps/{MapId}.bytes", NavFile(0, 0, 10, 6, Yard.Except(_blocked)).ToByteArray());
        Ship($"TileMaps/{MapId}{Water}.bytes", NavFile(0, 0, 10, 6, Yard).ToByteArray());
    }

    /// <summary>Makes the controller and asks it for the template; the detail is up to the caller.</summary>
    protected void Load(string path = TemplatePath, bool isShown = true)
    {
        ShipFiles();
        SceneObject window = WindowStage.Child(_screen, "Dungeon").Owner;
        window.Active = isShown;
        window.Add<Canvas>().Owner.Add<CanvasInput>();
        var orders = window.Add<DynamicCanvasSortOrder>();
        orders._reservedCount = 2000;
        // The window is already a child of _screen, which carries the DynamicCanvasSortOrderMgr,
        // when this runs.
        orders.InitAfterParentSet();

        Figure = Make<Canvas>(name: "Role").Owner.Add<TileMapPlayer>();
        Figure.PlayerRoot = Make<RectTransform>(Figure.Transform);
        Map = window.Add<DungeonMapController>();
        // Both functions are registered before LoadMap, so events that run as the map starts can
        // already call them.
        Map.RegisterRtFunction("Throw", (_, _, _) => throw new InvalidOperationException("The script is broken."));
        Map.RegisterRtFunction("Note", (_, _, evt) =>
        {
            Notes.Add(evt.String0);
            return true;
        });
        Map.LoadMap(MapId, path, window.Transform, Figure.Transform);
    }

    /// <summary>Opens the map with the server's progress, and waits until the camera rests or the map has failed.</summary>
    protected void Open(Action? beforeStart = null)
    {
        Load();
        // The controller exists by now but has no detail yet, so a caller can still register
        // functions or listeners, or change the server's record.
        beforeStart?.Invoke();
        Finish();
    }

    protected void Finish()
    {
        bool hasEnded = false;
        // Both listeners are added before the detail is handed over, so an end reached during that
        // call is not missed. Failure ends the wait too, so a test that cares must check which one
        // happened.
        Map.OnMapInitComplete.Add(() => hasEnded = true);
        Map.OnMapLoadFailed.Add(_ => hasEnded = true);
        Map.RefreshMapDetailData(new UserDungeonItemDetailRsp { RecordsInfo = Server.Record });
        StepUntil(() => hasEnded);
        Pass(2, longestFrame: 0.1);
    }

    protected void Leave()
    {
        // Saving needs the living controller, so it comes before the window is destroyed.
        Map.SaveProgressOnExit();
        EngineObject.DestroyNow(Map.Owner);
    }

    protected void Reenter()
    {
        Leave();
        Step(2);
        Open();
    }

    /// <summary>Runs events as if they were those of the tile on a cell.</summary>
    protected bool Run(CellPos source, params DungeonTileEvent[] events) => Map.DoDungeonEvent(Map.GetTileByPos(source)!, events);

    /// <summary>
    /// The world position without its z serves directly as the pointer position.
    /// </summary>
    protected Vector2 PointOf(CellPos cell) => Map.GetWorldPosByCellPos(cell).To2D();

    protected void Tap(CellPos cell) => Click(PointOf(cell), PointOf(cell));

    /// <summary>Waits until nothing moves and taps count again.</summary>
    protected void Settle()
    {
        // All three must hold at once, since the camera may still move after the role has stopped.
        StepUntil(() => Map.ClickEnabled && !Role.IsRoleMarching && !Map.MapCamera.IsCameraAnimating(), seconds: 0.05);
        Pass(1.5, longestFrame: 0.05);
    }

    protected void AssertStandsOn(Component thing, CellPos cell) =>
        Assert.InRange(Vector3.Distance(thing.Transform.Position, Map.GetWorldPosByCellPos(cell)), 0, 0.1f);

    protected void AssertRoleOn(CellPos cell)
    {
        // Checks the controller's own cell as well as the visible figure, because either could be
        // right alone. A PlayerRoot off zero would draw the role beside its cell although the
        // figure stands right.
        Assert.Equal(cell, Role.CurrentCellPos);
        Assert.True(Figure.Owner.Active);
        AssertStandsOn(Figure, cell);
        Assert.Equal(Vector3.Zero, Figure.PlayerRoot!.LocalPosition);
    }

    /// <summary>The tile that was authored on one cell is known and seen on another.</summary>
    protected void AssertMoved(CellPos source, CellPos cell)
    {
        // Looked up by the present cell, while SourcePos must still name the authored one. IsType
        // also fails when no tile is found.
        DungeonTile tile = Assert.IsType<DungeonTile>(Map.GetTileByPos(cell));
        Assert.Equal((source, cell), (tile.SourcePos, tile.Pos));
        Assert.True(tile.Owner.Active);
        AssertStandsOn(tile, cell);
    }

    /// <summary>
    /// Has to be static for the hook, hence the static Tips. A null message is kept as an empty
    /// text, so the call still counts.
    /// </summary>
    private static void NoteTip(object tips, string? message) => Tips.Add(message ?? "");

    private static DungeonMapAssetsHolder AuthorYard()
    {
        using IDisposable authoring = SceneObject.Authoring();
        var holder = Make<RectTransform>(name: "Map").Owner.Add<DungeonMapAssetsHolder>();
        holder.FogDispelRadius = 20;
        holder.DragingArea = (RectTransform)Make<Image>(holder.Transform, "Area").Transform;
        // Larger than the 1334 by 750 screen, which leaves the map room to be dragged.
        holder.DragingArea.SizeDelta = new Vector2(3000, 2000);
        holder.MapRoot = Make<RectTransform>(holder.Transform, "Root");
        holder.MapRoot.LocalScale = new Vector3(100, 100, 1);
        holder.TerrainLayer = Make<TileLayer>(holder.MapRoot, "Terrain");
        holder.ForegroundLayers = [Make<TileLayer>(holder.MapRoot, "Things")];
        holder.NavigationLayers =
            [Make<TileLayer>(holder.MapRoot, "#{nav_map_layer}"), Make<TileLayer>(holder.MapRoot, "#{nav_map_layer}" + Water)];
        holder.TileTemplateDic = Make<SerializableDictionaryBehaviour>(holder.Transform, "Prepared");
        holder.warFogManager = Make<DungeonMapWarFogManager>(holder.MapRoot, "Fog");
        holder.warFogManager._objInstanceRoot = holder.warFogManager.Owner;
        Image cloud = Make<Image>(holder.warFogManager.Transform, "Cloud");
        // Keeps clouds from catching taps meant for the map beneath.
        cloud.TakesPointer = false;
        holder.warFogManager._objCloudTemplate = cloud.Owner;
        // Each of the 40 cells gets ground, blocked ones included, since blocking affects
        // navigation alone.
        foreach (CellPos cell in Yard)
        {
            var ground = Make<SpriteDrawer>(holder.TerrainLayer.Transform, cell.ObjectName).Owner.Add<DungeonTileCloudIndicator>();
            ground.Transform.LocalPosition = holder.TerrainLayer.CellToLocal(cell);
        }
        return holder;
    }
}
