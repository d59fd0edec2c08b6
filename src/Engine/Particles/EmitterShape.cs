using System.Numerics;

namespace Engine.Particles;

/// <summary>The place in which a system's particles are born.</summary>
[Authored]
public sealed class EmitterShape
{
    public EmitterShapeKind Kind;

    /// <summary>Of the circle, and of the cone's base.</summary>
    public float Radius = 1;

    /// <summary>Degrees between the cone's side and its axis.</summary>
    public float Angle = 25;

    public Vector3 BoxSize = Vector3.One;

    /// <summary>Point and circle send particles outwards in x and y; box and cone send them up.</summary>
    internal (Vector3 Position, Vector3 Direction) Pick(RandomSource random)
    {
        float share = random.Range(-1f, 1f);
        return Kind switch
        {
            EmitterShapeKind.Point => (Vector3.Zero, Tilted(180 * share)),
            EmitterShapeKind.Circle => (Tilted(180 * share) * Radius * MathF.Sqrt(random.Range(0f, 1f)), Tilted(180 * share)),
            EmitterShapeKind.Box => (new Vector3(share, random.Range(-1f, 1f), random.Range(-1f, 1f)) * BoxSize / 2, Vector3.UnitY),
            _ => (Vector3.UnitX * Radius * share, Tilted(Angle * share)),
        };
    }

    private static Vector3 Tilted(float degrees)
    {
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new Vector3(sin, cos, 0);
    }
}
