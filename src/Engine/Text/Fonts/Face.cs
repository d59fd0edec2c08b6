using SkiaSharp;

namespace Engine.Text;

/// <summary>One typeface, as outlines and advances that hold for every size. System files are mapped, never copied.</summary>
internal sealed class Face
{
    /// <summary>The size at which outlines are taken.</summary>
    public const float Em = 256;

    private static readonly Dictionary<(string Family, bool Bold), Face?> SystemFaces = [];

    private readonly SKFont _font;

    private Face(SKTypeface typeface, bool bold) => _font = new SKFont(typeface, Em)
    {
        Hinting = SKFontHinting.None,
        LinearMetrics = true,
        Subpixel = true,
        Embolden = bold && typeface.FontWeight < (int)SKFontStyleWeight.SemiBold,
    };

    public static Face? FromSystem(string family, bool bold)
    {
        if (!SystemFaces.TryGetValue((family, bold), out var face))
        {
            var typeface = SKFontManager.Default.MatchFamily(family, bold ? SKFontStyle.Bold : SKFontStyle.Normal);
            face = SystemFaces[(family, bold)] = typeface is { GlyphCount: > 0 } && !IsStandIn(typeface, family)
                ? new Face(typeface, bold)
                : null;
        }
        return face;
    }

    /// <summary>Whichever face of the system has the character.</summary>
    public static Face? Having(int code, bool bold) =>
        SKFontManager.Default.MatchCharacter(code) is { } typeface ? FromSystem(typeface.FamilyName, bold) : null;

    /// <summary>The normal and the bold face of a font file; null when the bytes are no font.</summary>
    public static Face[]? FromFile(byte[] bytes)
    {
        using var data = SKData.CreateCopy(bytes);
        return SKTypeface.FromData(data) is { GlyphCount: > 0 } typeface ? [new Face(typeface, false), new Face(typeface, true)] : null;
    }

    public Shape? ShapeOf(int code)
    {
        var glyph = _font.GetGlyph(code);
        if (glyph == 0)
            return null;
        Span<float> advance = stackalloc float[1];
        _font.GetGlyphWidths([glyph], advance, []);
        return new Shape(this, glyph, advance[0] / Em);
    }

    /// <summary>The outline at the size <see cref="Em"/>, y down; null for a glyph that is a picture.</summary>
    public SKPath? Outline(ushort glyph) => _font.GetGlyphPath(glyph);

    // Under a Chinese locale, Linux answers every unknown name with its default font, which would hide the next family of a list.
    private static bool IsStandIn(SKTypeface typeface, string family) =>
        OperatingSystem.IsLinux()
        && !SKFontManager.Default.FontFamilies.Prepend(typeface.FamilyName).Contains(family, StringComparer.OrdinalIgnoreCase);
}

/// <summary>A character as some face draws it, with its advance in font sizes. Without a face it draws nothing.</summary>
internal sealed record Shape(Face? Face, ushort Glyph, float Advance)
{
    public static readonly Shape Missing = new(null, 0, 0);
}
