using Engine.Graphics;
using Engine.Time;

namespace Engine.Text;

/// <summary>
/// Glyphs of every size and style in one texture: rasterised on demand from system faces or a font file, or ready-made
/// in a glyph table. Characters that the font lacks come from its fallbacks, the built-in font, or any face of the system.
/// </summary>
public sealed class Font : EngineObject
{
    /// <summary>Larger glyphs are stretched from this size.</summary>
    internal const float LargestRaster = 320;

    private const int FirstSide = 1024;
    private const int UsualSide = 2048;
    private const int LargestSide = 4096;

    private static readonly string[] BuiltInFamilies =
        ["Noto Sans CJK SC", "Source Han Sans SC", "PingFang SC", "Microsoft YaHei", "WenQuanYi Micro Hei", "Noto Sans", "DejaVu Sans"];

    private readonly string[] _families;
    private readonly Face[]? _fileFaces;
    private readonly CodeTable<Shape>[] _shapes = [new(128), new(128)];
    private readonly Dictionary<GlyphLook, GlyphSet> _sets = [];
    private Font[] _fallbacks = [];
    private GlyphSet? _lastSet;
    private GlyphTable? _table;
    private Texture? _tableTexture;
    private GlyphAtlas? _atlas;
    private long _lastRebuildFrame = -1;
    private bool _hasCheckedFamilies;

    private Font(string name, int size, string[] families, Face[]? fileFaces = null)
    {
        Name = name;
        DefaultSize = Math.Max(1, size);
        _families = families;
        _fileFaces = fileFaces;
    }

    /// <summary>Raised when a font's texture was replaced: texture coordinates taken before are void.</summary>
    public static event Action<Font>? TextureRebuilt;

    /// <summary>The system's sans-serif face for Latin and CJK.</summary>
    public static Font BuiltIn { get; } = new("Built-in", 16, BuiltInFamilies);

    public int DefaultSize { get; }

    /// <summary>Asked in order for characters that this font lacks. Their own fallbacks are not followed.</summary>
    public IReadOnlyList<Font> Fallbacks
    {
        get => _fallbacks;
        set
        {
            _fallbacks = [.. value];
            Rebuild(null);
        }
    }

    /// <summary>The glyph table. While it is not empty, the font draws only these, from the texture it was made with.</summary>
    public GlyphInfo[] Glyphs
    {
        get => [.. _table?.Glyphs ?? []];
        set
        {
            _table = value.Length > 0 ? new GlyphTable([.. value], DefaultSize) : null;
            Rebuild(null);
        }
    }

    /// <summary>Counts the rebuilds.</summary>
    internal int Version { get; private set; }

    // The faces' own line heights differ widely. These are the same for all, so that a screen fits on every system,
    // and they put the middle of ideographs and capitals in the middle of the line.
    internal float Ascent => _table?.Ascent ?? 1;

    internal float Descent => _table?.Descent ?? 0.25f;

    private GlyphAtlas Atlas => _atlas ??= new GlyphAtlas(FirstSide);

    public static Font FromSystem(string name, int size) => FromSystem([name], size);

    /// <summary>A font of the families that the system has, the first preferred. No face is opened before a character needs it.</summary>
    public static Font FromSystem(IReadOnlyList<string> names, int size) => new(names.Count > 0 ? names[0] : "", size, [.. names]);

    /// <summary>A font from a TTF or OTF file; null when the bytes are no font.</summary>
    public static Font? FromFile(string name, byte[] bytes, int size) =>
        Face.FromFile(bytes) is { } faces ? new(name, size, [], faces) : null;

    public static Font FromGlyphs(string name, Texture? texture, GlyphInfo[] glyphs, int size)
    {
        var font = new Font(name, size, []) { _tableTexture = texture };
        font._table = glyphs.Length > 0 ? new GlyphTable([.. glyphs], font.DefaultSize) : null;
        return font;
    }

    /// <summary>The texture that holds the glyphs of a size, which is the same one for all sizes.</summary>
    public Texture Texture(int size = 0) => _table is null ? Atlas.Texture : _tableTexture ?? Graphics.Texture.White;

    /// <summary>Puts the characters of a text into the texture.</summary>
    public void Request(string text, int size = 0, FontStyle style = FontStyle.Normal)
    {
        size = SizeOrDefault(size);
        int version;
        do
        {
            version = Version;
            foreach (var rune in text.EnumerateRunes())
                Place(rune.Value, size, style);
        }
        while (version != Version);
    }

    /// <summary>A character that was requested or laid out at this size, whatever the scale; for any other all is 0.</summary>
    public GlyphInfo Glyph(char character, int size = 0, FontStyle style = FontStyle.Normal)
    {
        size = SizeOrDefault(size);
        if (_table is null && !_sets.Values.Any(set => set.Look.Size == size && set.Look.Style == style && set.Has(character)))
            return default;
        return Place(character, size, style) with { Index = character, Size = size, Advance = ShapeOf(character, style).Advance * size };
    }

    public int SizeOrDefault(int size) => size > 0 ? size : DefaultSize;

    internal Shape ShapeOf(int code, FontStyle style)
    {
        var shapes = _shapes[(int)(style & FontStyle.Bold)];
        return shapes.Find(code) ?? shapes.Add(code, FindShape(code, style.HasFlag(FontStyle.Bold)));
    }

    /// <summary>The glyphs of a size at a scale, and the factor by which their extents must be stretched.</summary>
    internal GlyphSet SetFor(int size, float scale, FontStyle style, float stroke, out float stretch)
    {
        // Quarter pixels are fine enough, and resizing the window then makes few sets.
        var pixels = Math.Max(1, MathF.Round(size * scale * 4) / 4);
        stretch = Math.Max(1, pixels / LargestRaster);
        var look = new GlyphLook(size, Math.Min(pixels, LargestRaster), style, stroke);
        if (_lastSet?.Look != look && !_sets.TryGetValue(look, out _lastSet))
            _lastSet = _sets[look] = new GlyphSet(this, look);
        return _lastSet;
    }

    internal GlyphInfo Rasterise(int code, GlyphLook look, float shift)
    {
        if (_table is not null)
            return look.Stroke > 0 ? default : _table.At(code, look.Pixels);
        if (Atlas.Add(ShapeOf(code, look.Style), look, shift) is { } glyph)
            return glyph;

        // A full texture starts anew, and the texts still in use fill it again. When that happens twice in a frame,
        // they need more room than there is.
        var side = Atlas.Texture.Width;
        var crowded = _lastRebuildFrame == GameClock.Frame;
        if (crowded && side == LargestSide)
            return default;
        _lastRebuildFrame = GameClock.Frame;
        Rebuild(new GlyphAtlas(crowded || side < UsualSide ? side * 2 : side));
        return Atlas.Add(ShapeOf(code, look.Style), look, shift) ?? default;
    }

    private GlyphInfo Place(int code, int size, FontStyle style)
    {
        var x = 0f;
        return SetFor(size, 1, style, 0, out var stretch).At(code, ref x).Scaled(stretch);
    }

    private Shape FindShape(int code, bool bold)
    {
        if (_table is not null)
            return new Shape(null, 0, _table.At(code, 1).Advance);
        return code switch
        {
            '\t' => new Shape(null, 0, 4 * FindShape(' ', bold).Advance),
            '\u00A0' => FindShape(' ', bold),
            '\u3000' => new Shape(null, 0, 1),
            < ' ' or (>= 0x7F and < 0xA0) or 0xAD or (>= 0x200B and <= 0x200F) or (>= 0xFE00 and <= 0xFE0F) or 0xFEFF => Shape.Missing,
            >= 0xD800 and <= 0xDFFF => Shape.Missing,
            _ => _fallbacks.Prepend(this).Append(BuiltIn).Select(font => font.OwnShape(code, bold)).FirstOrDefault(s => s is not null)
                ?? Face.Having(code, bold)?.ShapeOf(code)
                ?? Shape.Missing,
        };
    }

    private Shape? OwnShape(int code, bool bold)
    {
        if (!_hasCheckedFamilies && _families.Length > 0 && _families.All(family => Face.FromSystem(family, bold) is null))
            GameConsole.Warning($"The system has none of the font families {string.Join(", ", _families)}; another stands in.", this);
        _hasCheckedFamilies = true;
        return _fileFaces?[bold ? 1 : 0].ShapeOf(code)
            ?? _families.Select(family => Face.FromSystem(family, bold)?.ShapeOf(code)).FirstOrDefault(shape => shape is not null);
    }

    /// <summary>Goes on with an empty atlas; with null, the shapes have changed too.</summary>
    private void Rebuild(GlyphAtlas? atlas)
    {
        if (atlas is null)
        {
            _shapes[0] = new(128);
            _shapes[1] = new(128);
        }
        _atlas = atlas;
        _sets.Clear();
        _lastSet = null;
        Version++;
        Guarded.Raise(TextureRebuilt, this);
    }
}
