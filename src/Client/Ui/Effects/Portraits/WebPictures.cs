using Engine.Graphics;

/// <summary>The limits for pictures whose addresses come from servers and other players.</summary>
internal static class WebPictures
{
    public const int MostBytes = 16 << 20;
    public const int LongestSide = 4096;

    /// <summary>
    /// Answers null for what is no picture, and for one that a small file blows up to an absurd size. Large pictures take long:
    /// call it from a worker thread.
    /// </summary>
    /// <param name="shownSide">A larger picture is scaled down to it.</param>
    public static Texture? Decode(ReadOnlySpan<byte> file, int shownSide = LongestSide) =>
        Texture.SizeOf(file) is { X: <= LongestSide, Y: <= LongestSide } ? Texture.Decode(file, longestSide: shownSide) : null;
}
