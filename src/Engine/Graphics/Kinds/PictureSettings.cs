using System.Numerics;

namespace Engine.Graphics;

/// <summary>
/// The settings of a "texture" or "sprite" entry. Every picture answers as both: the first four count for the texture, where the first
/// entry that names the file decides, and the others for the sprite.
/// </summary>
[Authored]
public sealed class PictureSettings
{
    public TextureFilter Filter = TextureFilter.Bilinear;
    public TextureWrap Wrap;
    public bool Mipmaps;

    /// <summary>Keeps the pixels in memory beside their copy on the graphics card.</summary>
    public bool Readable = true;

    /// <summary>Empty means the whole picture.</summary>
    public Rect Rect;

    public Vector2 Pivot = new(0.5f);
    public Vector4 Border;
    public Vector4 Padding;
    public float PixelsPerUnit = 100;
    public Texture? AlphaTexture;

    /// <summary>Empty for a sprite that is not packed.</summary>
    public Rect PackedRect;

    public SpritePackMode PackMode;

    /// <exception cref="InvalidDataException">The settings do not fit the texture.</exception>
    public Sprite MakeSprite(Texture texture)
    {
        Rect rect = Rect == default ? new Rect(0, 0, texture.Width, texture.Height) : Rect;
        Rect place = PackedRect == default ? rect : PackedRect;
        if (place is not { X: >= 0, Y: >= 0, Width: >= 0, Height: >= 0 } || place.XMax > texture.Width || place.YMax > texture.Height)
            throw new InvalidDataException($"the rectangle {place} leaves the picture of {texture.Width} x {texture.Height} pixels");
        if (!(PixelsPerUnit > 0))
            throw new InvalidDataException("PixelsPerUnit must be above 0");

        return new Sprite(texture, rect, Pivot)
        {
            Border = Border,
            Padding = Padding,
            PixelsPerUnit = PixelsPerUnit,
            AlphaTexture = AlphaTexture,
            PackedRect = PackedRect,
            PackMode = PackMode,
        };
    }
}
