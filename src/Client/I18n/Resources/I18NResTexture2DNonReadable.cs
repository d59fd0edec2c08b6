using Engine.Assets;
using Engine.Graphics;

/// <summary>A picture as a texture that keeps no pixels in memory.</summary>
public sealed class I18NResTexture2DNonReadable : I18NResWeb
{
    protected override object? DoParseWebContent(WebLoader loader) => loader.As<Texture>(readable: false);
}
