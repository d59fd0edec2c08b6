using System.Numerics;

namespace Engine.Text;

/// <summary>A glyph in a font's texture. Extents are pixels from the cursor on the baseline, y up.</summary>
[Authored]
public struct GlyphInfo
{
    /// <summary>The character's code.</summary>
    public int Index;

    /// <summary>The font size that the figures are for; in a glyph table 0 means the font's default size.</summary>
    public int Size;

    public float Advance;
    public float MinX;
    public float MaxX;
    public float MinY;
    public float MaxY;
    public Vector2 UvTopLeft;
    public Vector2 UvTopRight;
    public Vector2 UvBottomRight;
    public Vector2 UvBottomLeft;

    public readonly float Width => MaxX - MinX;

    public readonly float Height => MaxY - MinY;

    internal readonly GlyphInfo Scaled(float factor) => this with
    {
        Advance = Advance * factor,
        MinX = MinX * factor,
        MaxX = MaxX * factor,
        MinY = MinY * factor,
        MaxY = MaxY * factor,
    };
}
