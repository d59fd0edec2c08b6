using System.Numerics;
using Engine.Text;

namespace Engine.UI;

/// <summary>
/// Chooses the part of an input field's text that its label shows, and knows where each place of the text lies in the label.
/// Indexes count in the whole text.
/// </summary>
internal sealed class FieldView
{
    private readonly TextGenerator _whole = new();
    private readonly TextGenerator _shown = new();
    private int _first;
    private Rect _box;

    /// <summary>Moves the shown part no further than it takes to bring the caret into it.</summary>
    public void Show(Text label, string text, int caret, bool multiLine)
    {
        label.RichText = false;
        label.HorizontalOverflow = multiLine ? HorizontalOverflow.Wrap : HorizontalOverflow.Overflow;
        label.VerticalOverflow = VerticalOverflow.Overflow;
        _box = label.RectTransform.Rect;

        TextSettings settings = label.SettingsFor(_box.Size);
        _whole.Measure(text, settings);
        (_first, int end) = multiLine ? LinesAround(caret) : CharactersAround(caret);
        if (_first < end && char.IsLowSurrogate(text[_first]))
            _first++;
        label.Content = text[_first..end];
        _shown.Measure(text[_first..end], settings);
    }

    /// <summary>The place nearest to a point; beyond the label's ends, one step into what is hidden there.</summary>
    public int IndexAt(Vector2 point)
    {
        if (_shown.Lines.IsEmpty)
            return 0;

        int line = 0;
        while (line + 1 < _shown.Lines.Length && point.Y < _shown.Lines[line + 1].Top)
            line++;
        int index = NearestIn(_shown, line, point.X);
        int beyond = index == 0 && (point.X < _box.XMin || point.Y > _box.YMax) && _first > 0 ? -1
            : index == _shown.VisibleCount && (point.X > _box.XMax || point.Y < _box.YMin) ? 1 : 0;
        return _first + index + beyond;
    }

    /// <summary>A rectangle without width, as high as the line.</summary>
    public Rect CaretAt(int index)
    {
        index = Math.Clamp(index - _first, 0, _shown.VisibleCount);
        TextLine line = _shown.Lines[LineOf(_shown, index)];
        return new Rect(Inside(_shown.Characters[index].X), line.Top - line.Height, 0, line.Height);
    }

    /// <summary>Reports one rectangle for each shown line that has characters of the range.</summary>
    public void Cover(int start, int end, Action<Rect> report)
    {
        for (int line = 0; line < _shown.Lines.Length; line++)
        {
            int from = Math.Max(start - _first, _shown.Lines[line].FirstCharacter);
            int to = Math.Min(end - _first, NextStart(_shown, line));
            if (from >= to)
                continue;
            Rect area = CaretAt(_first + from);
            report(area with { Width = Inside(_shown.Characters[to - 1].X + _shown.Characters[to - 1].Width) - area.X });
        }
    }

    /// <summary>The place above (−1) or below (1) an index.</summary>
    public int InNextLine(int index, int direction)
    {
        int line = LineOf(_whole, index) + direction;
        return line < 0 ? 0 : line == _whole.Lines.Length ? _whole.VisibleCount : NearestIn(_whole, line, _whole.Characters[index].X);
    }

    /// <summary>The first (−1) or last (1) place in the line of an index.</summary>
    public int LineEnd(int index, int direction) => NearestIn(_whole, LineOf(_whole, index), direction * float.MaxValue);

    /// <summary>Blanks at the end of a wrapped line lie beyond the box.</summary>
    private float Inside(float x) => Math.Clamp(x, _box.XMin, _box.XMax);

    private (int First, int End) CharactersAround(int caret)
    {
        ReadOnlySpan<TextCharacter> places = _whole.Characters;
        int first = Math.Min(_first, caret), end = caret;
        while (first < caret && places[caret].X - places[first].X > _box.Width)
            first++;
        while (first > 0 && places[^1].X - places[first - 1].X <= _box.Width)
            first--;
        while (end + 1 < places.Length && places[end + 1].X - places[first].X <= _box.Width)
            end++;
        return (first, end);
    }

    private (int First, int End) LinesAround(int caret)
    {
        ReadOnlySpan<TextLine> lines = _whole.Lines;
        int count = 1;
        while (count < lines.Length && lines[0].Top - lines[count].Top + lines[count].Height <= _box.Height)
            count++;
        int caretLine = LineOf(_whole, caret);
        int first = Math.Min(Math.Clamp(LineOf(_whole, _first), caretLine - count + 1, caretLine), lines.Length - count);
        return (lines[first].FirstCharacter, NextStart(_whole, first + count - 1));
    }

    private static int LineOf(TextGenerator layout, int index)
    {
        int line = layout.Lines.Length - 1;
        while (line > 0 && layout.Lines[line].FirstCharacter > index)
            line--;
        return line;
    }

    private static int NextStart(TextGenerator layout, int line) =>
        line + 1 < layout.Lines.Length ? layout.Lines[line + 1].FirstCharacter : layout.VisibleCount;

    private static int NearestIn(TextGenerator layout, int line, float x)
    {
        int index = layout.Lines[line].FirstCharacter;
        int last = NextStart(layout, line) - (line + 1 < layout.Lines.Length ? 1 : 0);
        while (index < last && x > layout.Characters[index].X + layout.Characters[index].Width / 2)
            index++;
        return index;
    }
}
