using System.Numerics;

namespace Engine;

/// <summary>A pair of whole numbers: a size or a place in pixels or cells.</summary>
public record struct Int2(int X, int Y)
{
    public static Int2 operator +(Int2 a, Int2 b) => new(a.X + b.X, a.Y + b.Y);
    public static Int2 operator -(Int2 a, Int2 b) => new(a.X - b.X, a.Y - b.Y);
    public static implicit operator Vector2(Int2 pair) => new(pair.X, pair.Y);
}
