using Engine.Assets;
using Engine.Graphics;

/// <summary>A picture as a texture.</summary>
public sealed class I18NResTexture2D : I18NResWeb
{
    protected override object? DoParseWebContent(WebLoader loader) => loader.As<Texture>();
}
