/*
 * Builds a sliding puzzle from the text picture in Floe. Page sets up the board, calls Map to lay
 * the tiles, then puts the walker among the front things and hands all the parts to
 * MissionMapDemo, which the button calls. Map also writes the start cell into the demo, so it has
 * to run before the puzzle begins. Layer and Machines make the tile layers, which share one cell
 * size so that their cells coincide.
 */
using Engine.Graphics;
using Engine.TileMaps;

namespace Velquin.Content.Gallery;

/// <summary>A sliding puzzle on a mission map.</summary>
internal static class MissionMapPage
{
    /// <summary>
    /// The board is scaled by their product, 96, so a cell of 1.04 by 0.641 units covers about 99.8
    /// by 61.5 pixels.
    /// </summary>
    private const float PixelsPerUnit = 100, Zoom = 0.96f;
    /// <summary>
    /// Ascending from the ground up: ice, then the goal, then the rocks and the walker. The walker
    /// takes ThingsOrder as well.
    /// </summary>
    private const int IceOrder = 1001, GoalOrder = 1002, ThingsOrder = 1003;

    private static readonly Vector2 CellSize = new(1.04f, 0.641f);

    // S is the start, * the goal, # a rock. The shortest way takes six slides.
    private static readonly string[] Floe =
    [
        " . # # . . . .",
        "# . . . . . #",
        " . . # . . * .",
        "# . . . # . .",
        " . . # . . . #",
        ". . . . # . .",
        " . S . . . . .",
        ". . . . # . .",
    ];

    [Page(Chapter.Client, "Mission map", "Tap to slide that way until a rock stops you. Come to rest on the golden snowflake.")]
    private static void Page(RectTransform page)
    {
        var card = page.Card("The ice floe", 0, 0, columns: 3, rows: 2);
        card.Glow("Light", Palette.Azure.WithAlpha(0.35f));
        var demo = card.Block("Pad", Color.Clear).Solid().Add<MissionMapDemo>();
        var board = demo.EmptyChild("Board").Around(64, 468).Scaled(PixelsPerUnit * Zoom);
        // Map has to come first: it creates the front item read just below and stores the start
        // cell in the demo.
        demo.Map = Map(board, demo);

        var things = demo.Map.m_frontGroundItem!;
        demo.Sorter = things.Add<AutoSetSortingOrderByYOffset>();
        demo.FirstOrder = ThingsOrder;
        demo.GoalOrder = GoalOrder;
        // The walker is a child of the scaled board, so 1/100 undoes the pixels per unit and
        // leaves only the zoom: 96 / 100 = 0.96. Without it the figure would be a hundred times
        // too large.
        var walker = things.EmptyChild("Walker").Scaled(1 / PixelsPerUnit);
        demo.Walker = walker.Above(ThingsOrder, takesInput: false).Add<TileMapPlayer>();
        demo.Walker.PlayerRoot = demo.Walker.Actor("Figure", Figure.Ferry, 0.52f).On(Anchor.MiddleCenter, 0, -10);
        demo.Sparks = demo.Walker.Emitter("Sparks", Sprites.Widget("diamond"), 16, 170, 1).Bursting(36).Colored(Palette.Glow, Palette.Gold);
        // Keeps the burst from starting merely because the page is shown.
        demo.Sparks.PlaysWhenEnabled = false;

        var knobs = page.Knobs();
        knobs.Push("Begin anew").Calls(demo, nameof(demo.Begin));
        demo.Note = knobs.Child("Note").Sized(PageKit.KnobWidth, 120).Paragraph("Text", "", TextStyle.Body).Fill(4, 4);
    }

    private static TileMapController Map(RectTransform board, MissionMapDemo demo)
    {
        // One asset of each kind is registered and then set into many cells. Only the rock has
        // m_landing set.
        var ice = Catalog.Add<TileAsset>("Gallery/Floe/IceTile", new CommonTile { m_Sprite = Piece("ice") });
        var rock = Catalog.Add<TileAsset>("Gallery/Floe/RockTile", new MachineTile { m_showSprite = Piece("rock"), m_landing = true });
        var goal = Catalog.Add<TileAsset>("Gallery/Floe/GoalTile", new MachineTile { m_showSprite = Piece("goal") });

        var map = board.Add<TileMapController>();
        map.m_navMeshItem = Layer(board, "Ice");
        map.m_navMeshItem.Add<TileDrawer>().OverCards().SortingOrder = IceOrder;
        map.m_backGroundItem = Machines(board, "Marks");
        map.m_frontGroundItem = Machines(board, "Things");
        map.mTileMapMetaData = board.Add<GTileMapMetaData>();
        // The picture is read from its last row up, so that row becomes y 0 and the map stands as
        // it is drawn. The S ends at cell (1, 1) and the star at (5, 5).
        foreach ((int y, string row) in Floe.Reverse().Index())
        {
            // The blanks only line the picture up for the eye, so they are dropped before x is
            // counted.
            foreach ((int x, char sign) in row.Replace(" ", "").Index())
            {
                var cell = new Cell(x, y);
                // Ice goes under each sign, rocks and goal included. The corner set next is
                // overwritten at each cell and ends at (6, 7); this relies on the last row read,
                // the top one, being as long as the others.
                map.m_navMeshItem.SetTile(cell, ice);
                (map.mTileMapMetaData.RightTopX, map.mTileMapMetaData.RightTopY) = (x, y);
                // Rocks go to the front layer and the goal to the back one. The start leaves no
                // tile, only a cell in the demo, and a dot adds nothing to the ice.
                if (sign == '#')
                    map.m_frontGroundItem.m_tileMap!.SetTile(cell, rock);
                else if (sign == '*')
                    map.m_backGroundItem.m_tileMap!.SetTile(cell, goal);
                else if (sign == 'S')
                    demo.Start = cell;
            }
        }
        return map;
    }

    private static TileLayer Layer(RectTransform board, string name) =>
        board.EmptyChild(name).Add<TileLayer>().With(layer => layer.CellSize = CellSize);

    /// <summary>
    /// The layer and the item sit on the same object. The item's m_tileMap is filled here because
    /// Map sets rocks and goal through it.
    /// </summary>
    private static TileMapItem Machines(RectTransform board, string name) => Layer(board, name).Add<TileMapItem>().With(item =>
    {
        item.m_tileMap = item.Get<TileLayer>();
        item.dictBehavior = item.Add<SerializableDictionaryBehaviour>();
    });

    private static Sprite Piece(string id) => Catalog.Get<Sprite>($"Gallery/Floe/{id}");
}
