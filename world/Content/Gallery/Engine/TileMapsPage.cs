/*
 * Builds a hexagon map that can be painted. Page makes one tile asset for each kind of ground,
 * lays the Island rows into a TileLayer and hands brushes and layer to TileMapsDemo. The order of
 * kinds is shared by the brushes, the map's signs and the names in the Paint knob.
 */
using Engine.TileMaps;

namespace Velquin.Content.Gallery;

/// <summary>A layer of hexagons to paint on.</summary>
internal static class TileMapsPage
{
    private const float CellWidth = 0.5f;

    /// <summary>
    /// Rows run from top to bottom, 15 signs each. Every sign must occur in kinds: FindIndex gives
    /// -1 for an unknown one, and the brush lookup then throws.
    /// </summary>
    private static readonly string[] Island =
    [
        "~~~~~~~~~~~~~~~", "~~~~..,,~~~~~~~", "~~~.,,,,.~~..~~", "~~.,,^^,,..,,.~", "~~.,,^^^,,,,,.~", "~.,,,^^,,,,,.~~",
        "~~.,,,,,~~,,.~~", "~~.,,,,~~~,.~~~", "~~~..,,.~~..~~~", "~~~~...~~~~~~~~", "~~~~~~~~~~~~~~~", "~~~~~~~~~~~~~~~",
    ];

    [Page(Chapter.Engine, "Tile maps",
        "Hexagons in rows, every other one shifted by half a cell, drawn as one mesh. Press and drag to paint.")]
    private static void Page(RectTransform page)
    {
        (string Name, char Sign, Color Color)[] kinds =
            [("Meadow", ',', Palette.Jade), ("Sand", '.', Palette.Lamp), ("Water", '~', Palette.Azure), ("Rock", '^', Palette.Faded)];
        var card = page.Card("An island", 0, 0, columns: 3, rows: 2);
        var demo = card.Block("Pad", Color.Clear).Solid().Add<TileMapsDemo>();
        demo.Brushes = [.. kinds.Select(kind => NewTile(kind.Name, kind.Color))];
        demo.Note = page.Label("Cell", "", TextStyle.Muted).At(580, 12, 200, 22).Right();

        // Cells are 0.5 wide and the layer is scaled by 100, so a cell shows 50 wide; 15 of them
        // and the half-cell shift take 775.
        var layer = demo.EmptyChild("Layer").Around(26, 510).Scaled(100).Add<TileLayer>();
        layer.CellSize = new Vector2(CellWidth);
        layer.Add<TileDrawer>().OverCards();
        // Reversed so that the last string becomes row 0 and the first becomes row 11.
        foreach ((int y, string row) in Island.Reverse().Index())
        {
            foreach ((int x, char sign) in row.Index())
                layer.SetTile(new Cell(x, y), demo.Brushes[Array.FindIndex(kinds, kind => kind.Sign == sign)]);
        }
        demo.Layer = layer;

        var knobs = page.Knobs();
        knobs.Pick("Paint", [.. kinds.Select(kind => kind.Name)]).Drives(painter => painter.Brush, demo);
        knobs.Dial("Height of a cell", 0.3f, CellWidth, CellWidth).Drives(tiles => tiles.CellSize.Y, layer);
    }

    /// <summary>
    /// The asset's path is made from the name, so names of kinds must differ.
    /// </summary>
    private static TileAsset NewTile(string name, Color color) =>
        Catalog.Add<TileAsset>($"Gallery/TileMaps/{name}", new SpriteTile { Sprite = PageKit.Shape("hexagon"), Color = color });
}
