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
}
