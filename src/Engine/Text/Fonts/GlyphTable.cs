namespace Engine.Text;

/// <summary>The ready-made glyphs of a picture font. A line is as high as the glyphs reach.</summary>
internal sealed class GlyphTable
{
    /// <summary>In font sizes.</summary>
    private readonly Dictionary<int, GlyphInfo> _byCode = [];

    public GlyphTable(GlyphInfo[] glyphs, int defaultSize)
    {
        Glyphs = glyphs;
        foreach (var glyph in glyphs)
        {
            var unit = _byCode[glyph.Index] = glyph.Scaled(1f / (glyph.Size > 0 ? glyph.Size : defaultSize));
            Ascent = Math.Max(Ascent, unit.MaxY);
            Descent = Math.Max(Descent, -unit.MinY);
        }
    }

    public GlyphInfo[] Glyphs { get; }

    public float Ascent { get; }

    public float Descent { get; }

    public GlyphInfo At(int code, float size) => _byCode.GetValueOrDefault(code).Scaled(size);
}
