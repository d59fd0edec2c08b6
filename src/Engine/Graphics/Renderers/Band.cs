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

        Vector3 side = default;
        float hand = 1;
        for (int i = 0; length > 0 && i < points.Length; i++)
        {
            gone += Vector3.Distance(points[Math.Max(0, i - 1)], points[i]);
            float share = gone / length;
            float halfWidth = Math.Abs(float.Lerp(startWidth, endWidth, share)) / 2;
            float reach = halfWidth + margin;
            side = SideAt(points, i, side, ref hand);
            mesh.AddVertex(points[i] - side * reach, color, isSmooth ? new Vector2(-reach, halfWidth) : new Vector2(share, 0));
            mesh.AddVertex(points[i] + side * reach, color, isSmooth ? new Vector2(reach, halfWidth) : new Vector2(share, 1));
            if (i > 0)
            {
                mesh.AddTriangle(2 * i - 2, 2 * i - 1, 2 * i + 1);
                mesh.AddTriangle(2 * i + 1, 2 * i, 2 * i - 2);
            }
        }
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
