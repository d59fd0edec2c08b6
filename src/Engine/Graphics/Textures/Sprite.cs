using System.Numerics;

namespace Engine.Graphics;

/// <summary>
/// A rectangle of a texture with what it takes to place and stretch it. Borders, padding and texture coordinates are given as
/// (left, bottom, right, top).
/// </summary>
public sealed class Sprite(Texture texture, Rect rect, Vector2 pivot) : EngineObject
{
    private readonly Rect? _packedRect;

    /// <summary>The whole texture, with the pivot in the middle.</summary>
    public Sprite(Texture texture) : this(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f))
    {
    }

    public Texture Texture { get; } = texture;

    /// <summary>The alpha of <see cref="Texture"/>, where an atlas keeps it apart.</summary>
    public Texture? AlphaTexture { get; init; }

    /// <summary>The sprite in pixels, padding included.</summary>
    public Rect Rect { get; } = rect;

    /// <summary>From (0, 0), the lower left corner, to (1, 1).</summary>
    public Vector2 Pivot { get; } = pivot;

    /// <summary>The edges that a sliced or tiled image does not stretch, in pixels.</summary>
    public Vector4 Border { get; init; }

    /// <summary>The transparent edges that were cut away when the sprite was packed, in pixels.</summary>
    public Vector4 Padding { get; init; }

    public float PixelsPerUnit { get; init; } = 100;
    public SpritePackMode PackMode { get; init; }
    public bool IsPacked => _packedRect.HasValue;

    /// <summary>Where the sprite, without its padding, lies in an atlas; <see cref="Rect"/> when it is not packed.</summary>
    public Rect PackedRect
    {
        get => _packedRect ?? Rect;
        init => _packedRect = value == default ? null : value;
    }

    public Vector4 OuterUv => ToUv(DrawnPixels);

    /// <summary>The area inside the borders.</summary>
    public Vector4 InnerUv => ToUv(DrawnPixels + Vector4.Max(Border - Padding, Vector4.Zero) * Inwards);

    /// <summary>In world units.</summary>
    internal Vector4 EdgesAroundPivot => EdgesWithin(new Rect(-Rect.Size / PixelsPerUnit * Pivot, Rect.Size / PixelsPerUnit));

    private static Vector4 Inwards => new(1, 1, -1, -1);

    private Vector4 DrawnPixels =>
        new Vector4(PackedRect.XMin, PackedRect.YMin, PackedRect.XMax, PackedRect.YMax) + (IsPacked ? Vector4.Zero : Padding * Inwards);

    /// <summary>What is left of a rectangle that stands for the whole sprite, once the padding is taken off.</summary>
    public Vector4 EdgesWithin(Rect area)
    {
        Vector2 scale = area.Size / Vector2.Max(Vector2.Round(Rect.Size), Vector2.One);
        return new Vector4(area.XMin, area.YMin, area.XMax, area.YMax) + Padding * Inwards * new Vector4(scale, scale.X, scale.Y);
    }

    private Vector4 ToUv(Vector4 pixels) => pixels / new Vector4(Texture.Width, Texture.Height, Texture.Width, Texture.Height);
}
