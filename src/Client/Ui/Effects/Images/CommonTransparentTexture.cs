using Engine;
using Engine.Graphics;

/// <summary>One clear pixel, shown while a picture is loading: an image without any sprite would be a plain rectangle.</summary>
public static class CommonTransparentTexture
{
    private static Sprite? _defaultSprite;

    public static Texture GetTransparentTexture() => GetTransparentSprite().Texture;

    public static Sprite GetTransparentSprite()
    {
        if (_defaultSprite != null && _defaultSprite.Texture != null)
            return _defaultSprite;

        var texture = new Texture(1, 1);
        texture.SetPixel(0, 0, Color.Clear);
        texture.Apply();
        _defaultSprite = new Sprite(texture);
        return _defaultSprite;
    }
}
