/*
 * Builds a synthetic dungeon, writes it to disk as a package and opens it through the map
 * controller. Open first points the package path at a folder under the persistent path, then ships
 * an asset bundle with the map template and a navigation grid, and last sets up a window with a
 * role and calls LoadMap. The files have to be written before that call. IsWalkable decides both
 * which cells enter the grid and where Template puts props, so the two agree.
 */
using System.Numerics;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.TileMaps;
using Engine.UI;
using Pbdef;
using Protocol;

namespace Velquin.Benchmarks;

/// <summary>
/// A map of 40 x 40 cells whose one way winds through every other row. Each cell has a sorted ground piece and a cloud of its own,
/// and every fourth cell of the walls a prop with a canvas and a trigger that is tested at every step.
/// </summary>
internal static class Serpentine
{
    /// <summary>
    /// Cells count from 1 to Side on both axes. End lies in row 35 and Island in row 39, so a
    /// smaller Side would leave them off the map.
    /// </summary>
    private const int Side = 40;
    private const string Bundle = "dungeons/serpentine";

    public static readonly CellPos Start = new(1, 1);
    /// <summary>
    /// The way runs right in row 1, left in row 3 and so on; row 35 is again a leftward one, so the
    /// way ends at x = 1.
    /// </summary>
    public static readonly CellPos End = new(1, 35);

    /// <summary>Beyond the last wall.</summary>
    public static readonly CellPos Island = new(20, 39);

    /// <summary>
    /// A lazy query that runs anew for each loop over it, row by row from the bottom index up: (1,
    /// 1), (2, 1) to (40, 1), then (1, 2).
    /// </summary>
    private static IEnumerable<CellPos> Cells =>
        from y in Enumerable.Range(1, Side) from x in Enumerable.Range(1, Side) select new CellPos(x, y);

    /// <summary>Ships the map in a package of its own, which replaces the program's, and starts loading it.</summary>
    public static DungeonMapController Open()
    {
        // Has to come first, because Ship reads PackagePath at each call.
        App.PackagePath = Path.Combine(App.PersistentPath, "Serpentine");
        var bundle = new BundleWriter(Bundle);
        bundle.AddFile("Piece", "sprite", new Texture(100, 100).EncodePng());
        // The address repeats the bundle, name and type under which the picture was added above,
        // so that the template refers to the shipped picture; change them together. The template
        // is built inside the authoring scope, which ends before the bundle is turned into bytes.
        using (SceneObject.Authoring())
            bundle.Add("Map", Template(new AssetAddress(Bundle, "Piece", "sprite").GiveTo(new Sprite(Texture.White))));
        Ship($"AssetBundles/{Utils.GetPlatformFolder()}/{Bundle}", bundle.ToBytes());

        var grid = new NavMap { Bounds = new NavMapBound { RightTopX = Side, RightTopY = Side } };
        // Walls are left out of the grid altogether: a cell without a tile is one that cannot be
        // walked on.
        grid.Tiles.AddRange(Cells.Where(IsWalkable).Select(cell => new NavMapTileItem { X = cell.x, Y = cell.y, V = 1 }));
        Ship("TileMaps/1.bytes", grid.ToByteArray());

        SceneObject window = Child<Canvas>(Global.canvas!.Content!, "Dungeon").Owner;
        window.Add<CanvasInput>();
        window.Get<Canvas>()!.OverrideSorting = true;
        var orders = window.Add<DynamicCanvasSortOrder>();
        // Set before InitAfterParentSet, which in turn waits until the window hangs below the
        // global canvas.
        orders._reservedCount = 3000;
        orders.InitAfterParentSet();

        var role = Child<Canvas>(window.Transform, "Role").Owner.Add<TileMapPlayer>();
        role.PlayerRoot = Child<Image>(role, "Figure").Transform;
        var map = window.Add<DungeonMapController>();
        map.LoadMap(1, "Dungeons/Serpentine/Map", window.Transform, role.Transform);
        return map;
    }

    /// <summary>
    /// Up to row 35, odd rows are open throughout and even rows have a single gap: at x = 40 where
    /// y % 4 is 2 (rows 2, 6, 10), at x = 1 in the others (rows 4, 8, 12). That makes 18 full rows
    /// and 17 gaps, 737 cells. Above, rows 36 to 38 are solid wall, and rows 39 and 40 are open but
    /// cut off from the way.
    /// </summary>
    private static bool IsWalkable(CellPos cell) => cell.y <= End.y
        ? cell.y % 2 == 1 || cell.x == (cell.y % 4 == 2 ? Side : 1)
        : cell.y >= Island.y;

    private static SceneObject Template(Sprite piece)
    {
        var holder = new SceneObject("Map", typeof(RectTransform)).Add<DungeonMapAssetsHolder>();
        holder.DragingArea = (RectTransform)Child<Image>(holder, "Sea").Transform;
        holder.DragingArea.SizeDelta = new Vector2(9000);
        holder.MapRoot = Child<RectTransform>(holder, "Root");
        // Below this root one unit counts for 100, which is why Picture can give its images a size
        // of one.
        holder.MapRoot.LocalScale = new Vector3(100, 100, 1);
        TileLayer terrain = Child<TileLayer>(holder.MapRoot, "Terrain");
        TileLayer things = Child<TileLayer>(holder.MapRoot, "Things");
        holder.TerrainLayer = terrain;
        holder.ForegroundLayers = [things];
        holder.NavigationLayers = [Child<TileLayer>(holder.MapRoot, "#{nav_map_layer}")];

        var fog = Child<Canvas>(holder.MapRoot, "Fog").Owner.Add<DungeonMapWarFogManager>();
        fog._objInstanceRoot = fog.Owner;
        // The fog gets the object itself as its template, not the image on it.
        fog._objCloudTemplate = Picture(fog, piece).Owner;
        holder.warFogManager = fog;

        foreach (CellPos cell in Cells)
        {
            var ground = Child<SpriteDrawer>(terrain, cell.ObjectName);
            ground.Sprite = piece;
            ground.SortingLayer = Utils.GameLayer;
            ground.Owner.LayerName = Utils.GameLayer;
            ground.Owner.Add<DungeonTileCloudIndicator>().Transform.LocalPosition = terrain.CellToLocal(cell);
            // Start is walkable and so would get no prop from the second branch; it has one here
            // to carry the flag store. With the 191 wall cells whose x is a multiple of 4, that
            // makes 192 props.
            if (cell == Start)
                Prop(things, cell, piece).Owner.Add<DungeonTileFlagStore>();
            else if (!IsWalkable(cell) && cell.x % 4 == 0)
                Prop(things, cell, piece);
        }
        return holder.Owner;
    }

    private static DungeonTile Prop(TileLayer things, CellPos cell, Sprite piece)
    {
        var tile = Child<Canvas>(things, cell.ObjectName).Owner.Add<DungeonTile>();
        tile.Transform.LocalPosition = things.CellToLocal(cell);
        // Each prop gets a condition and a trigger of its own, so the work of a position change
        // grows with the number of props.
        var never = new DungeonTileCondition { OperatorType = ComparisonOperatorType.INT_GT, VariableName = "lamps" };
        tile.Triggers = [new DungeonTileTrigger { TriggerType = DungeonTileTriggerType.ROLE_POS_CHANGE, Condition = never }];
        Picture(tile, piece);
        return tile;
    }

    private static Image Picture(Component parent, Sprite piece)
    {
        var picture = Child<Image>(parent, "Picture");
        picture.Sprite = piece;
        picture.TakesPointer = false;
        ((RectTransform)picture.Transform).SizeDelta = Vector2.One;
        return picture;
    }

    /// <summary>
    /// The parent is set before the component is added, so the component starts out in its place in
    /// the tree. With keepWorld off the child keeps its local values, and positions set afterwards
    /// are relative to the parent.
    /// </summary>
    private static T Child<T>(Component parent, string name)
        where T : Component
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform, keepWorld: false);
        return child.Add<T>();
    }

    private static void Ship(string path, byte[] content) => AtomicFile.Write(App.Inside(App.PackagePath, path), content);
}
