using System.Numerics;
using Engine;
using Engine.Graphics;

/// <summary>Helpers for images that make their own mesh or material.</summary>
public static class VariantImageUtils
{
    /// <summary>The sprite's area in its texture, from 0 to 1. In pack mode, all of it unless it is packed as a rectangle.</summary>
    public static Rect GetSpriteUVs(Sprite sprite, bool useEnginePackMode)
    {
        if (useEnginePackMode && sprite is not { IsPacked: true, PackMode: SpritePackMode.Rectangle })
            return new Rect(0, 0, 1, 1);

        Rect pixels = useEnginePackMode ? sprite.PackedRect : sprite.Rect;
        var size = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        return new Rect(pixels.Min / size, pixels.Size / size);
    }

    /// <summary>The positions are any two opposite corners; the texture coordinates follow them.</summary>
    public static void AddQuad(MeshBuilder builder, Vector2 posMin, Vector2 posMax, Color32 color, Vector2 uvMin, Vector2 uvMax) =>
        builder.AddQuad(posMin, posMax, color, uvMin, uvMax);
}
