/*
 * Computes with half-open pixel rectangles, where an inverted one counts as empty.
 */
namespace Engine.Graphics;

/// <summary>A rectangle of whole pixels; <see cref="Right"/> and <see cref="Top"/> lie just outside it.</summary>
internal readonly record struct PixelArea(int Left, int Bottom, int Right, int Top)
{
    public int Width => Right - Left;
    public int Height => Top - Bottom;
    public bool IsEmpty => Width <= 0 || Height <= 0;

    public PixelArea Shifted(int x, int y) => new(Left + x, Bottom + y, Right + x, Top + y);

    /// <summary>
    /// Areas apart give an inverted result: Left 0, Right 4 with Left 6, Right 9 gives Width 4 - 6
    /// = -2.
    /// </summary>
    public PixelArea Intersect(PixelArea other) =>
        new(Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top));

    /// <summary>
    /// Skips an empty area, whose corners would otherwise stretch the result.
    /// </summary>
    public PixelArea Including(PixelArea other) =>
        IsEmpty ? other
        : other.IsEmpty ? this
        : new(Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom), Math.Max(Right, other.Right), Math.Max(Top, other.Top));
}
