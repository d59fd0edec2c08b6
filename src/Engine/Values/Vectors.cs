using System.Numerics;

namespace Engine;

/// <summary>What the vectors of the .NET library lack.</summary>
public static class Vectors
{
    public static Vector3 To3D(this Vector2 vector, float z = 0) => new(vector, z);

    public static Vector2 To2D(this Vector3 vector) => new(vector.X, vector.Y);

    /// <summary>The vector of length 1 in the same direction; zero stays zero.</summary>
    public static Vector2 Unit(this Vector2 vector) => vector.Length() is > 0 and var length ? vector / length : default;

    /// <inheritdoc cref="Unit(Vector2)"/>
    public static Vector3 Unit(this Vector3 vector) => vector.Length() is > 0 and var length ? vector / length : default;
}
