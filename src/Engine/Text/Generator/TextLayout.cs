using System.Runtime.InteropServices;

namespace Engine.Text;

/// <summary>Breaks a text into lines, in local units. It needs advances only, so measuring never touches a texture.</summary>
internal sealed class TextLayout
{
    /// <summary>Codes of units that are no character: mark-up and the second halves of pairs; the box of a quad tag.</summary>
    public const int Hidden = -1, Box = -2;

    /// <summary>Players write texts too, and must not be able to reserve more room than a screen has.</summary>
    private const float WidestBox = 2000;

    /// <summary>A box that was sized from a measurement must hold the text, whatever rounding did on the way.</summary>
    private const float Tolerance = 0.01f;

    private static readonly Stack<Run> OuterRuns = [];

    private readonly List<Unit> _units = [];
    private readonly List<Run> _runs = [];
    private readonly List<Line> _lines = [];
    private Font _font = null!;
    private float _lineSpacing;

    /// <summary>One for each UTF-16 unit.</summary>
    public ReadOnlySpan<Unit> Units => CollectionsMarshal.AsSpan(_units);

    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(_runs);

    public ReadOnlySpan<Line> Lines => CollectionsMarshal.AsSpan(_lines);

    public int Size { get; private set; }

    public float Width { get; private set; }

    public float Height => Lines[^1].Bottom;

    /// <summary>Lays that much of the text out at one size; a width of 0 or less wraps nothing.</summary>
    public void Build(string text, int length, Font font, in TextSettings settings, int size, float width)
    {
        _font = font;
        _lineSpacing = settings.LineSpacing;
        Size = size;
        Width = 0;
        CollectionsMarshal.SetCount(_units, length);
        _runs.Clear();
        _lines.Clear();

        var run = new Run(size, settings.Style, settings.Color);
        if (settings.RichText && text.Contains('<'))
            ReadTags(text, run, settings.Color.A);
        else
            ReadCharacters(text, 0, length, run);

        var limit = width > 0 ? width + Tolerance : float.PositiveInfinity;
        var start = 0;
        do
        {
            start = BreakLine(start, limit);
        }
        while (start < length);
        if (length > 0 && text[length - 1] is '\n' or '\r')
            AddLine(length, length);
    }

    /// <summary>The same for the box of the settings: wrapped, at the size that fits best, without the lines cut off.</summary>
    public void Fit(string text, int length, Font font, in TextSettings settings)
    {
        var box = settings.Extents;
        var width = settings.HorizontalOverflow == HorizontalOverflow.Wrap ? box.X : 0;
        var size = font.SizeOrDefault(settings.Size);
        if (settings.BestFit)
        {
            var largest = settings.MaxSize > 0 ? settings.MaxSize : size;
            size = Math.Clamp(settings.MinSize, 1, largest);
            while (size < largest)
            {
                var middle = size + (largest - size + 1) / 2;
                Build(text, length, font, settings, middle, width);
                (size, largest) = Within(Width, box.X) && Within(Height, box.Y) ? (middle, largest) : (size, middle - 1);
            }
        }

        Build(text, length, font, settings, size, width);
        while (settings.VerticalOverflow == VerticalOverflow.Truncate && _lines.Count > 1 && !Within(Height, box.Y))
            _lines.RemoveAt(_lines.Count - 1);
    }

    private static bool Within(float size, float limit) => limit <= 0 || size <= limit + Tolerance;

    private static bool IsAmongWide(string text, int index) =>
        (index > 0 && LineBreaks.IsWide(text[index - 1])) || (index + 1 < text.Length && LineBreaks.IsWide(text[index + 1]));

    private void ReadTags(string text, Run run, float alpha)
    {
        var units = CollectionsMarshal.AsSpan(_units);
        var position = 0;
        OuterRuns.Clear();
        foreach (var tag in Markup.Parse(text, units.Length))
        {
            ReadCharacters(text, position, tag.Start, run);
            position = Math.Min(tag.Start + tag.Length, units.Length);
            units[tag.Start..position].Fill(new Unit(Hidden, 0, _runs.Count - 1));
            if (tag.Closes)
            {
                run = OuterRuns.Pop();
            }
            else if (tag.Kind == TagKind.Quad)
            {
                var height = tag.Size > 0 ? tag.Size : run.Size;
                units[tag.Start] = new Unit(Box, Math.Min(height * tag.Ratio, WidestBox), _runs.Count);
                _runs.Add(run with { BoxHeight = height });
            }
            else
            {
                OuterRuns.Push(run);
                run = tag.Kind switch
                {
                    TagKind.Bold => run with { Style = run.Style | FontStyle.Bold },
                    TagKind.Italic => run with { Style = run.Style | FontStyle.Italic },
                    TagKind.Size => run with { Size = (int)MathF.Round(tag.Size) },
                    // Coloured words fade with the text around them.
                    TagKind.Color => run with { Color = tag.Color with { A = tag.Color.A * alpha } },
                    _ => run,
                };
            }
        }
        ReadCharacters(text, position, units.Length, run);
    }

    private void ReadCharacters(string text, int from, int to, Run run)
    {
        var units = CollectionsMarshal.AsSpan(_units);
        var runIndex = _runs.Count;
        _runs.Add(run);
        for (var i = from; i < to; i++)
        {
            int code = text[i];
            var paired = i + 1 < to && (code == '\r' ? text[i + 1] == '\n' : char.IsSurrogatePair(text[i], text[i + 1]));
            if (code == '\r')
            {
                code = paired ? Hidden : '\n';
            }
            else if (paired)
            {
                code = char.ConvertToUtf32(text[i], text[i + 1]);
            }
            else if (code is '‘' or '’' or '“' or '”' && !IsAmongWide(text, i) && _font.ShapeOf(code, run.Style).Advance > 0.9f)
            {
                // Chinese faces make these as wide as an ideograph, which would tear an English word apart.
                code = code is '‘' or '’' ? '\'' : '"';
            }

            units[i] = new Unit(code, code is Hidden or '\n' ? 0 : _font.ShapeOf(code, run.Style).Advance * run.Size, runIndex);
            if (code > char.MaxValue)
                units[++i] = new Unit(Hidden, 0, runIndex);
        }
    }

    /// <summary>Adds the line that begins at a unit and answers where the next one begins.</summary>
    private int BreakLine(int start, float limit)
    {
        var units = Units;
        var (x, previous, wordStart, lastCut) = (0f, Hidden, start, start);
        for (var i = start; i < units.Length; i++)
        {
            var code = units[i].Code;
            if (code == '\n')
                return AddLine(start, i + 1);
            if (code == Hidden)
                continue;

            x += units[i].Advance;
            if (previous != Hidden && !LineBreaks.IsBlank(code))
            {
                if (code == Box || previous == Box ? LineBreaks.IsAllowed(previous, code) : LineBreaks.IsBetweenWords(previous, code))
                    wordStart = i;
                if (units[i].Advance > 0 && LineBreaks.IsAllowed(previous, code))
                    lastCut = i;
                var end = wordStart > start ? wordStart : lastCut;
                if (x > limit && end > start)
                    return AddLine(start, end, wrapped: true);
            }
            previous = code;
        }
        return AddLine(start, units.Length);
    }

    private int AddLine(int start, int end, bool wrapped = false)
    {
        var runs = Runs;
        var (width, inkWidth, size, boxHeight) = (0f, 0f, 0, 0f);
        foreach (var unit in Units[start..end])
        {
            if (unit.Code != Hidden)
            {
                width += unit.Advance;
                inkWidth = LineBreaks.IsBlank(unit.Code) ? inkWidth : width;
                size = Math.Max(size, runs[unit.Run].Size);
                boxHeight = unit.Code == Box ? Math.Max(boxHeight, runs[unit.Run].BoxHeight) : boxHeight;
            }
        }

        size = size > 0 ? size : Size;
        var top = _lines.Count == 0 ? 0 : Lines[^1].Top + (Lines[^1].Bottom - Lines[^1].Top) * _lineSpacing;
        var baseline = top + Math.Max(_font.Ascent * size, boxHeight);
        _lines.Add(new Line(start, end, wrapped ? inkWidth : width, top, baseline, baseline + _font.Descent * size));
        Width = Math.Max(Width, Lines[^1].Width);
        return end;
    }

    public readonly record struct Unit(int Code, float Advance, int Run);

    /// <summary>The look of a stretch of units between two tags.</summary>
    public readonly record struct Run(int Size, FontStyle Style, Color32 Color, float BoxHeight = 0);

    /// <summary>Top, baseline and bottom count down from the top of the text.</summary>
    public readonly record struct Line(int Start, int End, float Width, float Top, float Baseline, float Bottom);
}
