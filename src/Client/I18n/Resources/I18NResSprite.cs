using Engine.Assets;
using Engine.Graphics;

/// <summary>A picture as a sprite over all of it, with the pivot in the middle.</summary>
public sealed class I18NResSprite : I18NResWeb
{
    protected override object? DoParseWebContent(WebLoader loader) => loader.As<Texture>() is { } texture ? new Sprite(texture) : null;
}
