namespace Engine.Assets;

/// <summary>A kind of asset that can be made from the bytes of one file, and so by <see cref="WebLoader.As{T}"/>.</summary>
public interface IDecodable<T>
    where T : class
{
    /// <summary>The asset, or null when the bytes are something else.</summary>
    /// <param name="readable">Whether a texture keeps its pixels in memory.</param>
    static abstract T? Decode(byte[] bytes, bool readable);
}
