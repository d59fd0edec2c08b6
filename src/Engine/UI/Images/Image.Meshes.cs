/*
 * Builds the mesh of a tiled, sliced or partly filled image, and maps a place in the rectangle
 * back to the sprite's texture for hit tests. FillMesh picks AddFilled or AddGrid, having cleared
 * the mesh first. Drawing and hit testing of a grid both read the strips that GridOf lays out, so
 * the two agree. Edges and texture coordinates travel as left, bottom, right, top, which is why an
 * axis of 0 or 1 finds its near side at that index and its far side two further on.
 */
using System.Numerics;
using Engine.Graphics;

namespace Engine.UI;

public partial class Image
{
    // Tiles grow rather than pass the number of vertices that a mesh may have.
    private const int MostTilesInARow = 250;

    /// <summary>
    /// Both tables run clockwise, and AddFan relies on it: each next origin turns its starting
    /// angle back by 90 degrees.
    /// </summary>
    private static readonly Vector2[] FanCorners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
    private static readonly Vector2[] FanEdges = [new(0.5f, 0), new(0, 0.5f), new(0.5f, 1), new(1, 0.5f)];

    /// <summary>
    /// A sliced image without a border is drawn as one quad, whereas a tiled one needs no border to
    /// be a grid.
    /// </summary>
    private bool IsGrid => Type == ImageType.Tiled || Type == ImageType.Sliced && HasBorder;

    /// <summary>Left, bottom, right and top of the sprite drawn in one piece.</summary>
    private Vector4 SimpleEdges(Sprite? sprite)
    {
        Rect rect = AdjustedRect;
        if (KeepAspect && Type != ImageType.Sliced && sprite?.Rect.Size is { X: > 0, Y: > 0 } own)
        {
            // The smaller ratio makes the sprite fit both ways: 100 by 50 in 200 by 200 gives 200
            // by 100, and the pivot shares out the 100 left over.
            Vector2 size = own * Math.Min(rect.Width / own.X, rect.Height / own.Y);
            rect = new Rect(rect.Min + (rect.Size - size) * RectTransform.Pivot, size);
        }
        return sprite?.EdgesWithin(rect) ?? new Vector4(rect.XMin, rect.YMin, rect.XMax, rect.YMax);
    }

    private (Axis X, Axis Y) GridOf(Sprite sprite)
    {
        Rect rect = AdjustedRect;
        Vector4 border = sprite.Border / PixelsPerUnit;
        Vector4 padding = sprite.Padding / PixelsPerUnit;
        Vector4 outer = sprite.OuterUv;
        Vector4 inner = sprite.InnerUv;
        return (Along(0, rect.XMin, rect.Width), Along(1, rect.YMin, rect.Height));

        Axis Along(int axis, float start, float size)
        {
            int far = axis + 2;
            float borders = border[axis] + border[far];
            // Borders too long for the rectangle shrink in proportion: 30 and 10 in a length of 20
            // become 15 and 5, leaving no middle.
            float squeeze = borders > size ? size / borders : 1;
            (float near, float away) = (Math.Max(border[axis] * squeeze, padding[axis]), Math.Max(border[far] * squeeze, padding[far]));
            // Measured with unsqueezed borders. If nothing remains between them, the middle stays
            // in one piece.
            float tile = NativeSize[axis] - Math.Max(border[axis], padding[axis]) - Math.Max(border[far], padding[far]);
            return new Axis(
                new Vector4(padding[axis], near, size - away, size - padding[far]) + new Vector4(start),
                new Vector4(outer[axis], inner[axis], inner[far], outer[far]),
                Type == ImageType.Tiled && tile > 0 ? Math.Max(tile, size / MostTilesInARow) : null);
        }
    }

    private void AddGrid(MeshBuilder mesh, Sprite sprite)
    {
        (Axis x, Axis y) = GridOf(sprite);
        (Color32 color, bool isHollow) = (Color, !FillCenter && HasBorder);
        for (int column = 0; column < x.Count; column++)
        {
            // Depends on the column alone, so an empty one ends the inner loop at once.
            Strip across = x[column];
            for (int row = 0; row < y.Count && across.To > across.From; row++)
            {
                Strip up = y[row];
                if (up.To > up.From && !(isHollow && across.IsMiddle && up.IsMiddle))
                    mesh.AddQuad(new(across.From, up.From, across.To, up.To), color, new(across.UvFrom, up.UvFrom, across.UvTo, up.UvTo));
            }
        }
    }

    private void AddFilled(MeshBuilder mesh, Vector4 edges, Vector4 uv)
    {
        // A ring that fills gains its eight triangles one by one.
        Paint.Reserve(quads: 4);
        if (FillAmount < 0.001f)
            return;
        if (FillMethod is not (FillMethod.Horizontal or FillMethod.Vertical))
        {
            AddFan(mesh, edges, uv);
            return;
        }

        int axis = FillMethod == FillMethod.Horizontal ? 0 : 1;
        (int start, int end) = FillOrigin == 0 ? (axis, axis + 2) : (axis + 2, axis);
        edges[end] = float.Lerp(edges[start], edges[end], FillAmount);
        // Cut by the same share as the edges, so the sprite is uncovered rather than squeezed.
        uv[end] = float.Lerp(uv[start], uv[end], FillAmount);
        mesh.AddQuad(edges, Color, uv);
    }

    // Worked out in a square from 0 to 1. Seen from the hub, its outline bends only at multiples of 45 degrees.
    private void AddFan(MeshBuilder mesh, Vector4 edges, Vector4 uv)
    {
        // Wraps any number into the four origins: 4 becomes 0, and -1 becomes 3.
        int origin = FillOrigin & 3;
        (Vector2 hub, float clockwiseStart, float whole) = FillMethod switch
        {
            FillMethod.Radial90 => (FanCorners[origin], 90 - 90 * origin, 90),
            FillMethod.Radial180 => (FanEdges[origin], 180 - 90 * origin, 180),
            _ => (new Vector2(0.5f), 90 * origin - 90, 360),
        };
        // Distance from the hub to the farther side in each direction: 1 from a corner, 0.5 from
        // the centre.
        Vector2 reach = Vector2.Max(hub, Vector2.One - hub);
        float sweep = whole * FillAmount;

        AddPoint(hub);
        // A full circle filled to 0.3 sweeps 108 degrees, giving points at 0, 45, 90 and 108 and
        // thus three triangles.
        for (int step = 0; step <= MathF.Ceiling(sweep / 45); step++)
        {
            float turned = Math.Min(step * 45, sweep);
            (float sin, float cos) = float.SinCosPi((FillClockwise ? clockwiseStart - turned : clockwiseStart - whole + turned) / 180);
            // Dividing by the larger component moves the point from the circle onto the square's
            // outline.
            AddPoint(hub + new Vector2(cos, sin) / Math.Max(Math.Abs(cos), Math.Abs(sin)) * reach);
            // The hub is vertex 0 and each step adds vertex step + 1, which holds only in a mesh
            // that began empty.
            if (step > 0)
                mesh.AddTriangle(0, step, step + 1);
        }

        void AddPoint(Vector2 at) => mesh.AddVertex(Between(edges, at).To3D(), Color, Between(uv, at));

        static Vector2 Between(Vector4 box, Vector2 at) => Vector2.Lerp(new Vector2(box.X, box.Y), new Vector2(box.Z, box.W), at);
    }

    private readonly record struct Strip(float From, float To, float UvFrom, float UvTo, bool IsMiddle);

    /// <summary>One direction of a grid: a border, the middle in one piece or in tiles of that length, and the other border.</summary>
    private readonly record struct Axis(Vector4 Stops, Vector4 Uv, float? Tile)
    {
        /// <summary>
        /// The small deduction keeps a rounding error from adding a sliver of a tile.
        /// </summary>
        public int Count { get; } = 2 + (Tile is { } tile ? Math.Max(1, (int)MathF.Ceiling((Stops.Z - Stops.Y) / tile - 0.0001f)) : 1);

        public Strip this[int index]
        {
            get
            {
                if (index == 0 || index == Count - 1)
                    return index == 0 ? new(Stops.X, Stops.Y, Uv.X, Uv.Y, false) : new(Stops.Z, Stops.W, Uv.Z, Uv.W, false);
                if (Tile is not { } tile)
                    return new(Stops.Y, Stops.Z, Uv.Y, Uv.Z, true);
                (float from, float to) = (Stops.Y + (index - 1) * tile, Math.Min(Stops.Y + index * tile, Stops.Z));
                // The last tile may be cut: a middle of 25 with tiles of 10 ends in a piece of 5,
                // which takes half the texture span.
                return new(from, to, Uv.Y, float.Lerp(Uv.Y, Uv.Z, (to - from) / tile), true);
            }
        }

        /// <summary>
        /// Gives both borders no length, so a sprite in one piece can be looked up like a grid.
        /// </summary>
        public static (Axis X, Axis Y) Stretched(Vector4 edges, Vector4 uv) => (
            new(new(edges.X, edges.X, edges.Z, edges.Z), new(uv.X, uv.X, uv.Z, uv.Z), null),
            new(new(edges.Y, edges.Y, edges.W, edges.W), new(uv.Y, uv.Y, uv.W, uv.W), null));

        /// <summary>Null outside what is drawn.</summary>
        public float? UvAt(float place)
        {
            for (int index = 0; index < Count; index++)
            {
                // The end is exclusive, so an empty strip never matches and the division cannot be
                // by zero.
                if (this[index] is var strip && place >= strip.From && place < strip.To)
                    return float.Lerp(strip.UvFrom, strip.UvTo, (place - strip.From) / (strip.To - strip.From));
            }
            return null;
        }
    }
}
