using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;

/// <summary>Tells whether a point of the screen lies on the mesh that the skeleton on its object draws at this moment.</summary>
public sealed class SkeletonGraphicClickHelper : Component
{
    public bool IsRaycastLocationValid(Vector2 screenPoint, Camera? eventCamera)
    {
        if (Owner.Get<SkeletonGraphic>() is not { } graphic)
            return true;
        if (graphic.CurrentMesh is not { } mesh || !Transform.TryScreenToWorld(screenPoint, eventCamera, out Vector3 point))
            return false;

        // The collider stays disabled, so that nobody else picks a pose that is long over.
        var collider = Owner.GetOrAdd<Collider>();
        collider.IsEnabled = false;
        collider.TakeShapeOf(mesh);
        return collider.DistanceAlong(new Ray(point - Transform.Forward, Transform.Forward)) != null;
    }
}
