using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.Input;

/// <summary>A shape by which <see cref="Picking"/> finds its object. It only answers questions: nothing bounces off it.</summary>
public sealed class Collider : Component
{
    public ColliderShape Shape;

    /// <summary>Of a box or sphere, in the object's space. A sphere's diameter is the x of its size.</summary>
    public Vector3 Center, Size = Vector3.One;

    /// <summary>Both sides of its triangles are hit.</summary>
    public Mesh? Mesh;

    public override void Enabled()
    {
        if (!Picking.Live.Contains(this))
            Picking.Live.Add(this);
    }

    public override void Disabled() => Picking.Live.Remove(this);

    /// <summary>Makes its shape what a graphic draws at this moment.</summary>
    public void TakeShapeOf(Paint? paint)
    {
        Shape = ColliderShape.Mesh;
        Mesh = paint is null ? null : new Mesh
        {
            Positions = Array.ConvertAll(paint.Vertices.ToArray(), vertex => vertex.Position),
            Indices = paint.Indices,
        };
    }

    /// <summary>How far along the ray it is met; null when it is missed.</summary>
    public float? DistanceAlong(Ray ray)
    {
        if (Transform.WorldScale is { X: 0 } or { Y: 0 })
            return null;

        // The direction is not made unit again, so that distances stay those of the world.
        Vector3 origin = Transform.PointToLocal(ray.Origin);
        Vector3 direction = Transform.OffsetToLocal(ray.Direction);
        return Shape switch
        {
            ColliderShape.Box => ToBox(origin - Center, direction),
            ColliderShape.Sphere => ToSphere(origin - Center, direction),
            ColliderShape.Mesh when Mesh != null => ToMesh(Mesh, origin, direction),
            _ => null,
        };
    }

    internal bool Covers(Vector2 point) => Shape == ColliderShape.Box2D && Transform.WorldScale is { X: not 0, Y: not 0 }
        && new Rect((Center - Size / 2).To2D(), Size.To2D()).Contains(Transform.PointToLocal(point.To3D(Transform.Position.Z)).To2D());

    private static float? ToMesh(Mesh mesh, Vector3 origin, Vector3 direction)
    {
        ReadOnlySpan<Vector3> points = mesh.Positions;
        float? nearest = null;
        for (int first = 0; first + 3 <= mesh.Indices.Length && points.Length > 0; first += 3)
        {
            ReadOnlySpan<int> corners = mesh.Indices.Slice(first, 3);
            if (corners.ContainsAnyExceptInRange(0, points.Length - 1))
                continue;
            if (ToTriangle(points[corners[0]], points[corners[1]], points[corners[2]], origin, direction) is { } hit)
                nearest = Math.Min(hit, nearest ?? hit);
        }
        return nearest;
    }

    // Möller and Trumbore's test. A ray along the triangle's plane divides by zero, and fails the comparisons.
    private static float? ToTriangle(Vector3 a, Vector3 b, Vector3 c, Vector3 origin, Vector3 direction)
    {
        Vector3 across = Vector3.Cross(direction, c - a);
        Vector3 along = Vector3.Cross(origin - a, b - a);
        float determinant = Vector3.Dot(b - a, across);
        float u = Vector3.Dot(origin - a, across) / determinant;
        float v = Vector3.Dot(direction, along) / determinant;
        float distance = Vector3.Dot(c - a, along) / determinant;
        return u >= 0 && v >= 0 && u + v <= 1 && distance >= 0 ? distance : null;
    }

    private float? ToBox(Vector3 origin, Vector3 direction)
    {
        Vector3 low = (-Size / 2 - origin) / direction;
        Vector3 high = (Size / 2 - origin) / direction;
        Vector3 entries = Vector3.MinNumber(low, high);
        Vector3 exits = Vector3.MaxNumber(low, high);
        float entry = Math.Max(Math.Max(entries.X, entries.Y), Math.Max(entries.Z, 0));
        return entry <= Math.Min(Math.Min(exits.X, exits.Y), exits.Z) ? entry : null;
    }

    private float? ToSphere(Vector3 origin, Vector3 direction)
    {
        float nearest = -Vector3.Dot(origin, direction) / direction.LengthSquared();
        float missedBy = (origin + direction * nearest).LengthSquared();
        float halfChord = MathF.Sqrt((Size.X * Size.X / 4 - missedBy) / direction.LengthSquared());
        return nearest + halfChord >= 0 ? Math.Max(0, nearest - halfChord) : null;
    }
}
