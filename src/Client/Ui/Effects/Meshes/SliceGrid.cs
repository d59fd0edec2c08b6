using System.Numerics;
using Engine;
using Engine.Graphics;

/// <summary>The four lines across and the four lines up that cut a sprite into nine cells, as places and as texture coordinates.</summary>
internal readonly record struct SliceGrid(Vector4 X, Vector4 Y, Vector4 U, Vector4 V)
{
    public Vector2 Center => new((X[0] + X[3]) / 2, (Y[0] + Y[3]) / 2);

    /// <summary>Column and row from 0 to 2, from the lower left.</summary>
    public Patch this[int column, int row] =>
        new(new(X[column], Y[row]), new(X[column + 1], Y[row + 1]), new(U[column], V[row]), new(U[column + 1], V[row + 1]));

    /// <param name="border">In local units, already made to fit the rectangle.</param>
    public static SliceGrid Of(Sprite sprite, Rect rect, Vector4 border, float pixelsPerUnit)
    {
        Vector4 padding = sprite.Padding / pixelsPerUnit;
        Vector4 outer = sprite.OuterUv;
        Vector4 inner = sprite.InnerUv;
        border = Vector4.Max(border, padding);
        return new SliceGrid(
            new(rect.XMin + padding.X, rect.XMin + border.X, rect.XMax - border.Z, rect.XMax - padding.Z),
            new(rect.YMin + padding.Y, rect.YMin + border.Y, rect.YMax - border.W, rect.YMax - padding.W),
            new(outer.X, inner.X, inner.Z, outer.Z),
            new(outer.Y, inner.Y, inner.W, outer.W));
    }

    /// <summary>Shrinks two opposite borders alike where together they are larger than the rectangle.</summary>
    public static Vector4 FitBorders(Vector4 border, Rect rect)
    {
        for (int axis = 0; axis < 2; axis++)
        {
            float both = border[axis] + border[axis + 2];
            if (both != 0 && both > rect.Size[axis])
                (border[axis], border[axis + 2]) = (border[axis] * rect.Size[axis] / both, border[axis + 2] * rect.Size[axis] / both);
        }
        return border;
    }
}
