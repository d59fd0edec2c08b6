/*
 * Turns a glyph picture into a signed distance field, in place. GenerateGlowTexture builds two
 * grids of offsets, one leading to the nearest glyph pixel and one to the nearest pixel outside,
 * and DoRollGlowOffset completes each by sweeping TakeNearest over it. The difference of the two
 * lengths becomes the grey. Rows are CHAR_WH_UNIT long in the grids, so the texture must be a
 * square of that side.
 */
using Engine;
using Engine.Graphics;

// The eight-point sequential signed Euclidean distance transform (8SSEDT): two sweeps hand the nearest known pixel on to the neighbours.
public sealed partial class GlowImageFactory
{
    private const int LeastRedOfGlyph = 85;
    private const int GreyAtEdge = 128;
    private const int GreyPerPixel = 3;

    /// <summary>
    /// Means that no pixel is known yet. Its squared length, 199,960,002, still fits an int.
    /// </summary>
    private static readonly OffsetPoint _s_empty = new(9999, 9999);
    private static readonly OffsetPoint _s_inside = new(0, 0);

    /// <summary>Turns the picture of a light glyph into greys: middling at its edge, darker inside, lighter outside.</summary>
    internal static void GenerateGlowTexture(Texture texture)
    {
        Color32[] pixels = texture.GetPixels();
        OffsetPoint[] toGlyph = Array.ConvertAll(pixels, pixel => pixel.R >= LeastRedOfGlyph ? _s_inside : _s_empty);
        OffsetPoint[] toOutside = Array.ConvertAll(pixels, pixel => pixel.R >= LeastRedOfGlyph ? _s_empty : _s_inside);
        DoRollGlowOffset(toGlyph);
        DoRollGlowOffset(toOutside);
        for (int i = 0; i < pixels.Length; i++)
        {
            // One root is always 0, since a pixel is either glyph or not. Two pixels outside give
            // 3 * 2 + 128 = 134, two inside give 122; from 43 pixels on, the grey stays at 255 or
            // 0.
            int distance = (int)Math.Sqrt(toGlyph[i].CalcSqDist()) - (int)Math.Sqrt(toOutside[i].CalcSqDist());
            byte grey = byte.CreateSaturating(GreyPerPixel * distance + GreyAtEdge);
            pixels[i] = new Color32(grey, grey, grey, grey);
        }
        texture.SetPixels(pixels);
        texture.Apply();
    }

    private static void DoRollGlowOffset(OffsetPoint[] grid)
    {
        const int Last = CHAR_WH_UNIT - 1;
        for (int y = 0; y <= Last; y++)
        {
            for (int x = 0; x <= Last; x++)
                TakeNearest(grid, x, y, [(-1, 0), (0, -1), (-1, -1), (1, -1)]);
            // Results are stored as the sweep goes, so this way back carries a find leftwards
            // along the whole row.
            for (int x = Last; x >= 0; x--)
                TakeNearest(grid, x, y, [(1, 0)]);
        }
        for (int y = Last; y >= 0; y--)
        {
            for (int x = Last; x >= 0; x--)
                TakeNearest(grid, x, y, [(1, 0), (0, 1), (-1, 1), (1, 1)]);
            for (int x = 0; x <= Last; x++)
                TakeNearest(grid, x, y, [(-1, 0)]);
        }
    }

    private static void TakeNearest(OffsetPoint[] grid, int x, int y, ReadOnlySpan<(int X, int Y)> neighbours)
    {
        OffsetPoint point = GetOffsetPoint(grid, x, y);
        foreach ((int offsetX, int offsetY) in neighbours)
            point = CompareStrenthAndSet(grid, point, x, y, offsetX, offsetY);
        StorePoint(grid, x, y, point);
    }

    /// <summary>
    /// A negative coordinate becomes huge as a uint, so one comparison checks both ends.
    /// </summary>
    private static OffsetPoint GetOffsetPoint(OffsetPoint[] grid, int x, int y) =>
        (uint)x < CHAR_WH_UNIT && (uint)y < CHAR_WH_UNIT ? grid[x + CHAR_WH_UNIT * y] : _s_empty;

    private static void StorePoint(OffsetPoint[] grid, int x, int y, OffsetPoint point) => grid[x + CHAR_WH_UNIT * y] = point;

    private static OffsetPoint CompareStrenthAndSet(OffsetPoint[] grid, OffsetPoint point, int x, int y, int offsetx, int offsety)
    {
        OffsetPoint neighbour = GetOffsetPoint(grid, x + offsetx, y + offsety);
        // If the left neighbour's way is (-2, 0), the way through it is (-3, 0), with a squared
        // length of 9. A tie keeps the current point.
        var byWayOfNeighbour = new OffsetPoint(neighbour.dx + offsetx, neighbour.dy + offsety);
        return byWayOfNeighbour.CalcSqDist() < point.CalcSqDist() ? byWayOfNeighbour : point;
    }

    /// <summary>The way from a pixel to the nearest one of the other kind.</summary>
    private readonly record struct OffsetPoint(int dx, int dy)
    {
        public int CalcSqDist() => dx * dx + dy * dy;
    }
}
