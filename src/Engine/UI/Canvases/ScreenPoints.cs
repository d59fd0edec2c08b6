using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Where screen points meet rectangles. The camera is the <see cref="Canvas.PointerCamera"/>: null for an overlay.</summary>
public static class ScreenPoints
{
    /// <summary>
    /// The point of the rectangle's plane under a screen point; false when the view runs along the plane or away from it.
    /// </summary>
    public static bool TryScreenToWorld(this Transform plane, Vector2 point, Camera? camera, out Vector3 world)
    {
        Ray ray = camera == null ? new Ray(point.To3D(), Vector3.UnitZ) : camera!.RayThrough(point);
        Vector3 normal = plane.Forward;
        float slope = Vector3.Dot(ray.Direction, normal);
        float distance = Vector3.Dot(plane.Position - ray.Origin, normal) / slope;
        bool meets = MathF.Abs(slope) > 1e-6f && (camera == null || distance >= 0);
        world = meets ? ray.At(distance) : default;
        return meets;
    }

    /// <inheritdoc cref="TryScreenToWorld"/>
    public static bool TryScreenToLocal(this Transform plane, Vector2 point, Camera? camera, out Vector2 local)
    {
        bool meets = plane.TryScreenToWorld(point, camera, out Vector3 world);
        local = meets ? plane.PointToLocal(world).To2D() : default;
        return meets;
    }

    /// <summary>Under a scale of zero a rectangle contains nothing.</summary>
    public static bool ContainsScreenPoint(this RectTransform rect, Vector2 point, Camera? camera, out Vector2 local) =>
        rect.TryScreenToLocal(point, camera, out local) && rect.Rect.Contains(local) && rect.WorldScale is { X: not 0, Y: not 0 };
}
