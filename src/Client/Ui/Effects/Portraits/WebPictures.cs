using Engine.Graphics;

/// <summary>The limits for pictures whose addresses come from servers and other players.</summary>
internal static class WebPictures
{
    public const int MostBytes = 16 << 20;
    public const int LongestSide = 4096;

    /// <summary>None for what is no picture, and for one that a small file blows up to an absurd size.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> file)
    {
        Texture? picture = Texture.SizeOf(file) is { X: <= LongestSide, Y: <= LongestSide } ? Texture.Decode(file) : null;
        picture?.Wrap = TextureWrap.Clamp;
        return picture;
    }
}
