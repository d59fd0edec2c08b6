using System.Numerics;
using Engine.Scene;

/// <summary>Where an effect hangs: its parent, and its position in that parent's space.</summary>
public readonly record struct EffectSpot(Transform Parent, Vector3 LocalPosition)
{
    /// <summary>At an offset from the parent's origin; null without the parent.</summary>
    public static EffectSpot? Under(Transform? parent, Vector2 offset) =>
        parent == null ? null : new EffectSpot(parent, new Vector3(offset, 0));

    /// <summary>Under the parent, at an offset from where the point is now; null without either.</summary>
    public static EffectSpot? At(Transform? parent, Transform? point, Vector2 offset) =>
        point == null ? null : At(parent, point.Position, offset);

    public static EffectSpot? At(Transform? parent, Vector3 worldPoint, Vector2 offset) =>
        parent == null ? null : new EffectSpot(parent, parent.PointToLocal(worldPoint) + new Vector3(offset, 0));

    /// <summary>An offset as the package has it for a direction of 1, and mirrored for -1.</summary>
    public static Vector2 Facing(Vector2 offset, int direction) => offset with { X = offset.X * direction };
}
