using System.Numerics;

/// <summary>Points on Bezier curves of degree 2 to 5, with t held between 0 and 1, and their slopes.</summary>
public static class Bezier
{
    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, float t) => Blend([p0, p1, p2], t);

    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) => Blend([p0, p1, p2, p3], t);

    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4, float t) => Blend([p0, p1, p2, p3, p4], t);

    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4, Vector3 p5, float t) =>
        Blend([p0, p1, p2, p3, p4, p5], t);

    /// <summary>The one operation here that lets t run beyond the ends.</summary>
    public static Vector3 GetFirstDerivative(Vector3 p0, Vector3 p1, Vector3 p2, float t) => 2 * (1 - t) * (p1 - p0) + 2 * t * (p2 - p1);

    public static Vector3 GetFirstDerivative(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
        3 * Blend([p1 - p0, p2 - p1, p3 - p2], t);

    private static Vector3 Blend(Span<Vector3> points, float t)
    {
        t = Math.Clamp(t, 0, 1);
        for (int left = points.Length - 1; left > 0; left--)
        {
            for (int i = 0; i < left; i++)
                points[i] = points[i] * (1 - t) + points[i + 1] * t;
        }

        return points[0];
    }
}
