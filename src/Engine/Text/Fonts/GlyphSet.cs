using System.Runtime.CompilerServices;

namespace Engine.Text;

/// <summary>How glyphs are rasterised: font size in local units and in pixels, style, and the width of a stroke in font sizes.</summary>
internal readonly record struct GlyphLook(int Size, float Pixels, FontStyle Style, float Stroke);

/// <summary>The glyphs of one look that are in a font's texture. It is valid until the texture is rebuilt.</summary>
internal sealed class GlyphSet(Font font, GlyphLook look)
{
    /// <summary>
    /// Quads start on whole pixels, which keeps them sharp. So that letters are spaced evenly all the same, each is kept
    /// at this many positions within a pixel.
    /// </summary>
    private const int Phases = 4;

    private readonly CodeTable<StrongBox<GlyphInfo>> _glyphs = new(128 * Phases);

    public GlyphLook Look => look;

    public bool Has(int code) => Enumerable.Range(0, Phases).Any(phase => _glyphs.Find(code * Phases + phase) is not null);

    public void AddAllPhases(int code)
    {
        for (var phase = 0; phase < Phases; phase++)
        {
            var x = (float)phase / Phases;
            At(code, ref x);
        }
    }

    /// <summary>The glyph for a cursor at <paramref name="x"/>, which is moved to the whole pixel that its extents count from.</summary>
    public ref readonly GlyphInfo At(int code, ref float x)
    {
        // Ideographs are many and stand apart, so they get one position only.
        var steps = LineBreaks.IsWide(code) ? (int)MathF.Floor(x + 0.5f) * Phases : (int)MathF.Floor(x * Phases + 0.5f);
        var phase = steps & (Phases - 1);
        x = (steps - phase) / Phases;
        var key = code * Phases + phase;
        return ref (_glyphs.Find(key) ?? _glyphs.Add(key, new(font.Rasterise(code, look, (float)phase / Phases)))).Value;
    }
}
