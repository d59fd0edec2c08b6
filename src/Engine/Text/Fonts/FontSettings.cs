using Engine.Graphics;

namespace Engine.Text;

/// <summary>What a bundle says about a font. Its file is a TTF or OTF, or empty where the families or the glyphs say it all.</summary>
[Authored]
public sealed class FontSettings
{
    /// <summary>Faces of the system, in the order in which they are wanted.</summary>
    public string[] Families = [];

    public int DefaultSize = 16;
    public Font?[] Fallbacks = [];

    /// <summary>The table of a picture font, whose glyphs lie in <see cref="Texture"/>.</summary>
    public GlyphInfo[] Glyphs = [];

    public Texture? Texture;
}
