namespace Engine.Graphics;

/// <summary>How the raw bytes of a texture are laid out. A8 is drawn as white with that alpha.</summary>
public enum TextureFormat
{
    Rgba32,
    Argb32,
    Rgb24,
    A8,
    Astc8x8,
}
