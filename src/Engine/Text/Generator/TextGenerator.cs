using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Engine.Text;

/// <summary>
/// Turns a text into quads. UTF-16 unit i owns the vertices 4i to 4i + 3 (top left, top right, bottom right, bottom left),
/// drawn or not, and one surplus quad ends the list. All results are pixels from the pivot, y up, valid until the next layout.
/// </summary>
public sealed class TextGenerator(int capacity = 0)
{
    private static readonly TextLayout Measuring = new();

    private readonly TextLayout _layout = new();
    private readonly List<TextVertex> _vertices = new(4 * capacity);
    private readonly List<TextCharacter> _characters = new(capacity);
    private readonly List<TextLine> _lines = [];
    private string? _text;
    private TextSettings _settings;
    private int _fontVersion;

    public ReadOnlySpan<TextVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    /// <summary>One for each visible unit, and one for the cursor after the last.</summary>
    public ReadOnlySpan<TextCharacter> Characters => CollectionsMarshal.AsSpan(_characters);

    /// <summary>How many units the box did not cut off, mark-up included.</summary>
    public int VisibleCount => Math.Max(0, _characters.Count - 1);

    public Rect Bounds { get; private set; }

    /// <summary>The font size of the last layout, which best fit may have chosen.</summary>
    public int UsedSize => _layout.Size;

    /// <summary>While set, each glyph is rasterised for every position within a pixel, not only for the one that it stands at.</summary>
    internal bool RasterisesAllPhases { get; set; }

    /// <summary>Lays a text out, unless that is the layout it holds. Without a font that fails, and is logged for the owner.</summary>
    public bool Populate(string? text, in TextSettings settings, EngineObject? owner = null)
    {
        text ??= "";
        if (settings.Font is not { } font)
        {
            GameConsole.Error("A text cannot be laid out without a font.", owner);
            Invalidate();
            _vertices.Clear();
            _characters.Clear();
            _lines.Clear();
            return false;
        }
        if (text == _text && _fontVersion == font.Version && settings == _settings)
            return true;

        // A glyph that finds no room voids those before it, and who hears of that may use this generator meanwhile.
        int version;
        do
        {
            version = font.Version;
            _settings = settings;
            _layout.Fit(text, DrawableLength(text), font, settings);
            PlaceLines();
        }
        while (!MakeQuads(_vertices, 0) || version != font.Version);

        if (settings.AlignByGeometry)
            AlignByGeometry();
        (_text, _fontVersion) = (text, version);
        return true;
    }

    /// <summary>
    /// Fills a list with the quads of the last layout once more, but with every glyph widened by a round stroke along its edge,
    /// <paramref name="width"/> font sizes wide. Answers false when the font's texture was rebuilt, which voids that layout.
    /// </summary>
    public bool Strokes(float width, List<TextVertex> into) =>
        _text is not null && _fontVersion == _settings.Font!.Version && MakeQuads(into, Math.Clamp(width, 0, 1));

    /// <summary>The widest line without wrapping, in pixels.</summary>
    public float PreferredWidth(string? text, in TextSettings settings) =>
        Wrap(text, settings, 0) ? Measuring.Width * settings.ScaleFactor : 0;

    /// <summary>The height of all lines when wrapped at the width of the extents, in pixels.</summary>
    public float PreferredHeight(string? text, in TextSettings settings)
    {
        var width = settings.HorizontalOverflow == HorizontalOverflow.Wrap ? settings.Extents.X : 0;
        return Wrap(text, settings, width) ? Measuring.Height * settings.ScaleFactor : 0;
    }

    public void Invalidate() => _text = null;

    /// <summary>Finds lines and characters only, in local units, and puts no glyph into the texture.</summary>
    internal void Measure(string text, in TextSettings settings)
    {
        Invalidate();
        _vertices.Clear();
        _settings = settings with { ScaleFactor = 1 };
        _layout.Fit(text, text.Length, settings.Font ?? Font.BuiltIn, _settings);
        PlaceLines();
    }

    private static bool Wrap(string? text, in TextSettings settings, float width)
    {
        if (settings.Font is not { } font)
            return false;
        text ??= "";
        Measuring.Build(text, DrawableLength(text), font, settings, font.SizeOrDefault(settings.Size), width);
        return true;
    }

    /// <summary>
    /// As many units as a mesh without strokes has room for, and no half of a pair: a text from outside may be of any length.
    /// </summary>
    private static int DrawableLength(string text)
    {
        const int Most = MeshBuilder.MostVertices / 4;
        if (text.Length <= Most)
            return text.Length;
        return char.IsSurrogatePair(text, Most - 1) ? Most - 1 : Most;
    }

    private void PlaceLines()
    {
        var (scale, box, pivot) = (_settings.ScaleFactor, _settings.Extents, _settings.Pivot);
        var (left, top) = (-pivot.X * box.X, (1 - pivot.Y) * box.Y);
        var across = _settings.Anchor.Share(0);
        var textTop = top - (box.Y - _layout.Height) * _settings.Anchor.Share(1);

        var units = _layout.Units;
        CollectionsMarshal.SetCount(_characters, _layout.Lines[^1].End + 1);
        var characters = CollectionsMarshal.AsSpan(_characters);
        _lines.Clear();
        foreach (var line in _layout.Lines)
        {
            var baseline = MathF.Floor((textTop - line.Baseline) * scale + 0.5f);
            _lines.Add(new TextLine(line.Start, (line.Bottom - line.Top) * scale, (textTop - line.Top) * scale, baseline));
            var x = (left + (box.X - line.Width) * across) * scale;
            for (var i = line.Start; i < line.End; i++)
            {
                characters[i] = new TextCharacter(x, units[i].Advance * scale);
                x += characters[i].Width;
            }
            characters[line.End] = new TextCharacter(x, 0);
        }

        var (corner, size) = _settings.UpdateBounds
            ? (new Vector2(left + (box.X - _layout.Width) * across, textTop - _layout.Height), new Vector2(_layout.Width, _layout.Height))
            : (new Vector2(left, top - box.Y), box);
        Bounds = new Rect(corner.X * scale, corner.Y * scale, size.X * scale, size.Y * scale);
    }

    /// <summary>Answers false as soon as the font's texture is rebuilt.</summary>
    private bool MakeQuads(List<TextVertex> into, float stroke)
    {
        var font = _settings.Font!;
        var version = font.Version;
        CollectionsMarshal.SetCount(into, 4 * _characters.Count);
        var vertices = CollectionsMarshal.AsSpan(into);
        var units = _layout.Units;
        var characters = Characters;
        var (runIndex, stretch) = (-1, 1f);
        var run = _layout.Runs[0];
        GlyphSet? set = null;
        for (var number = 0; number < _lines.Count; number++)
        {
            var (line, y) = (_layout.Lines[number], _lines[number].Baseline);
            for (var i = line.Start; i < line.End; i++)
            {
                var (unit, x) = (units[i], characters[i].X);
                var quad = vertices.Slice(4 * i, 4);
                if (unit.Run != runIndex)
                {
                    (runIndex, run) = (unit.Run, _layout.Runs[unit.Run]);
                    set = font.SetFor(run.Size, _settings.ScaleFactor, run.Style, stroke, out stretch);
                }
                if (unit.Code >= 0)
                {
                    if (RasterisesAllPhases)
                        set!.AddAllPhases(unit.Code);
                    var pixel = x;
                    ref readonly var glyph = ref set!.At(unit.Code, ref pixel);
                    if (font.Version != version)
                        return false;
                    if (glyph.Width != 0)
                    {
                        WriteGlyph(quad, glyph, pixel, y, stretch, run.Color);
                        continue;
                    }
                }
                var width = unit.Code is TextLayout.Box or LineBreaks.NoBreakSpace ? characters[i].Width : 0;
                WriteBlank(quad, x, y, width, unit.Code == TextLayout.Box ? run.BoxHeight * _settings.ScaleFactor : 0, run.Color);
            }
        }
        WriteBlank(vertices[^4..], characters[^1].X, _lines[^1].Baseline, 0, 0, run.Color);
        return true;
    }

    private static void WriteGlyph(Span<TextVertex> quad, in GlyphInfo glyph, float x, float y, float stretch, Color32 color)
    {
        var (left, right) = (x + glyph.MinX * stretch, x + glyph.MaxX * stretch);
        var (bottom, top) = (y + glyph.MinY * stretch, y + glyph.MaxY * stretch);
        quad[3] = new(new(left, bottom, 0), color, glyph.UvBottomLeft);
        quad[2] = new(new(right, bottom, 0), color, glyph.UvBottomRight);
        quad[1] = new(new(right, top, 0), color, glyph.UvTopRight);
        quad[0] = new(new(left, top, 0), color, glyph.UvTopLeft);
    }

    /// <summary>Its texture coordinates lie in the corner of the texture, which stays empty.</summary>
    private static void WriteBlank(Span<TextVertex> quad, float x, float y, float width, float height, Color32 color) =>
        WriteGlyph(quad, new GlyphInfo { MaxX = width, MaxY = height }, x, y, 1, color);

    private void AlignByGeometry()
    {
        var (scale, box, pivot, anchor) = (_settings.ScaleFactor, _settings.Extents, _settings.Pivot, _settings.Anchor);
        var target = new Vector2(anchor.Share(0) - pivot.X, 1 - anchor.Share(1) - pivot.Y) * box * scale;
        var down = Covered(0, VisibleCount) is var (low, high) ? MathF.Round(target.Y - float.Lerp(high.Y, low.Y, anchor.Share(1))) : 0;
        for (var number = 0; number < _lines.Count; number++)
        {
            var (start, end) = (_layout.Lines[number].Start, _layout.Lines[number].End + (number == _lines.Count - 1 ? 1 : 0));
            var across = Covered(start, end) is var (min, max) ? MathF.Round(target.X - float.Lerp(min.X, max.X, anchor.Share(0))) : 0;
            _lines[number] = _lines[number] with { Top = _lines[number].Top + down, Baseline = _lines[number].Baseline + down };
            for (var i = start; i < end; i++)
                _characters[i] = _characters[i] with { X = _characters[i].X + across };
            foreach (ref var vertex in CollectionsMarshal.AsSpan(_vertices)[(4 * start)..(4 * end)])
                vertex.Position += new Vector3(across, down, 0);
        }
    }

    /// <summary>The corners of what the glyphs of some units cover; null when they draw nothing.</summary>
    private (Vector3 Min, Vector3 Max)? Covered(int start, int end)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var i = start; i < end; i++)
        {
            var (topRight, bottomLeft) = (_vertices[4 * i + 1].Position, _vertices[4 * i + 3].Position);
            if (topRight.Y > bottomLeft.Y)
                (min, max) = (Vector3.Min(min, bottomLeft), Vector3.Max(max, topRight));
        }
        return min.X <= max.X ? (min, max) : null;
    }
}
