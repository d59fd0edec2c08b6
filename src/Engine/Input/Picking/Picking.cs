using System.Numerics;
using Engine.Graphics;

namespace Engine.Input;

/// <summary>Finds the objects whose live <see cref="Collider"/> lies at a point or along a ray.</summary>
public static class Picking
{
    internal static readonly List<Collider> Live = [];

    /// <summary>The 2D boxes over a point of the world's x and y, the foremost first.</summary>
    public static PickingHit[] At(Vector2 point, LayerMask? layers = null) =>
        [.. On(layers).Where(collider => collider.Covers(point)).OrderBy(collider => collider.Transform.Position.Z)
            .Select(collider => new PickingHit(collider.Owner, 0))];

    /// <summary>The nearest first.</summary>
    public static PickingHit[] Along(Ray ray, float length = float.MaxValue, LayerMask? layers = null) =>
        [.. On(layers).Select(collider => new PickingHit(collider.Owner, collider.DistanceAlong(ray) ?? float.NaN))
            .Where(hit => hit.Distance <= length).OrderBy(hit => hit.Distance)];

    private static IEnumerable<Collider> On(LayerMask? layers) => Live.Where(collider => layers?.Contains(collider.Owner.Layer) ?? true);
}
