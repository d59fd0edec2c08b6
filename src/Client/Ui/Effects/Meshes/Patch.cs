using System.Numerics;

/// <summary>An upright piece of a picture between two opposite corners. Axis 0 runs across, axis 1 up.</summary>
internal readonly record struct Patch(Vector2 From, Vector2 To, Vector2 UvFrom, Vector2 UvTo)
{
    /// <summary>Edges and texture coordinates as (left, bottom, right, top).</summary>
    public static Patch Of(Vector4 edges, Vector4 uv) =>
        new(new(edges.X, edges.Y), new(edges.Z, edges.W), new(uv.X, uv.Y), new(uv.Z, uv.W));

    /// <summary>What lies before the line; the picture is cut, not squeezed.</summary>
    public Patch Before(int axis, float line) =>
        To[axis] > line ? this with { To = To.WithElement(axis, line), UvTo = UvTo.WithElement(axis, UvAt(axis, line)) } : this;

    /// <summary>What lies after the line.</summary>
    public Patch After(int axis, float line) =>
        From[axis] < line ? this with { From = From.WithElement(axis, line), UvFrom = UvFrom.WithElement(axis, UvAt(axis, line)) } : this;

    /// <summary>Its reflection in the line.</summary>
    public Patch Mirrored(int axis, float line) => new(
        From.WithElement(axis, 2 * line - To[axis]), To.WithElement(axis, 2 * line - From[axis]),
        UvFrom.WithElement(axis, UvTo[axis]), UvTo.WithElement(axis, UvFrom[axis]));

    /// <summary>The whole picture in the left half, the upper half, or the quarter that both share.</summary>
    public Patch Squeezed(bool left, bool up)
    {
        Vector2 center = (From + To) / 2;
        return this with { From = up ? From with { Y = center.Y } : From, To = left ? To with { X = center.X } : To };
    }

    private float UvAt(int axis, float line) => float.Lerp(UvFrom[axis], UvTo[axis], (line - From[axis]) / (To[axis] - From[axis]));
}
