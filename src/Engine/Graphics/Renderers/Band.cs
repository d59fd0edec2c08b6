using System.Numerics;

namespace Engine.Graphics;

/// <summary>The mesh of a band through points, flat in x and y.</summary>
internal static class Band
{
    // At a sharp bend the band would otherwise run out into a long spike.
    private const float LongestCorner = 4;

    /// <param name="isSmooth">
    /// For <see cref="Material.Band"/>, which needs room beside the band for its soft edges. Otherwise a texture runs once along it.
    /// </param>
    public static void Fill(
        MeshBuilder mesh, ReadOnlySpan<Vector3> points, float startWidth, float endWidth, Color color, bool isSmooth)
    {
        float margin = isSmooth ? Math.Max(Math.Abs(startWidth), Math.Abs(endWidth)) : 0;
        float length = 0, gone = 0;
        for (int i = 1; i < points.Length; i++)
            length += Vector3.Distance(points[i - 1], points[i]);

        float hand = 1, bend = 0;
        Vector3 next = length > 0 ? SideAt(points, 0, default, ref hand) : default;
        for (int i = 0; length > 0 && i < points.Length; i++)
        {
            gone += Vector3.Distance(points[Math.Max(0, i - 1)], points[i]);
            float share = gone / length;
            float halfWidth = Math.Abs(float.Lerp(startWidth, endWidth, share)) / 2;
            float reach = halfWidth + margin;
            float lastBend = bend;
            Vector3 side = next;
            if (i + 1 < points.Length)
            {
                next = SideAt(points, i + 1, side, ref hand);
                bend = BendBetween(points[i], side, points[i + 1], next);
            }

            // Beyond the middle of a bend the mesh would fold over itself. An opaque band hides that, but would show what is missing.
            float least = color.A < 1 ? 0 : halfWidth;
            float toSide = Math.Clamp(1 / Math.Max(0, Math.Max(lastBend, bend)), least, reach);
            float away = Math.Clamp(1 / Math.Max(0, -Math.Min(lastBend, bend)), least, reach);
            mesh.AddVertex(points[i] - side * away, color, isSmooth ? new Vector2(-away, halfWidth) : new Vector2(share, 0));
            mesh.AddVertex(points[i] + side * toSide, color, isSmooth ? new Vector2(toSide, halfWidth) : new Vector2(share, 1));
            if (i > 0)
            {
                mesh.AddTriangle(2 * i - 2, 2 * i - 1, 2 * i + 1);
                mesh.AddTriangle(2 * i + 1, 2 * i, 2 * i - 2);
            }
        }
    }

    /// <summary>1 over the distance at which the sides of two points meet: positive for a bend to that side, 0 without one.</summary>
    private static float BendBetween(Vector3 point, Vector3 side, Vector3 nextPoint, Vector3 nextSide)
    {
        Vector2 way = (nextPoint - point).To2D();
        return way == Vector2.Zero ? 0 : Vector2.Dot((side - nextSide).To2D(), way) / way.LengthSquared();
    }

    /// <summary>To one side of the line, and longer than 1 at a bend, so that the band keeps its width.</summary>
    /// <param name="last">The side at the point before.</param>
    /// <param name="hand">1 while that is the left side, else -1: a line that turns back on itself changes hands, or the band would twist.</param>
    private static Vector3 SideAt(ReadOnlySpan<Vector3> points, int index, Vector3 last, ref float hand)
    {
        Vector2 before = (points[index] - points[Math.Max(0, index - 1)]).To2D().Unit();
        Vector2 after = (points[Math.Min(points.Length - 1, index + 1)] - points[index]).To2D().Unit();
        Vector2 along = (before + after).Unit();
        if (along == Vector2.Zero)
        {
            hand = before == Vector2.Zero ? hand : -hand;
            return last;
        }

        float narrowing = Math.Max(Vector2.Dot(along, before), Vector2.Dot(along, after));
        return new Vector3(-along.Y, along.X, 0) * hand / Math.Max(narrowing, 1 / LongestCorner);
    }
}
