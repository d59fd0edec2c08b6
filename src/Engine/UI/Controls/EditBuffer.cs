using System.Globalization;

namespace Engine.UI;

/// <summary>A text being edited, with a selection from <see cref="Anchor"/> to <see cref="Caret"/>. No edit splits a character.</summary>
internal sealed class EditBuffer
{
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);

    public int End => Math.Max(Caret, Anchor);

    public bool HasSelection => Caret != Anchor;

    public string Selected => Text[Start..End];

    /// <summary>The longest beginning of a text that has no more than so many UTF-16 units and ends with a whole character.</summary>
    public static string Cut(string text, int length) => text[..Boundary(text, length)];

    /// <summary>Takes another text. A caret at the end stays at the end.</summary>
    public void Reset(string text)
    {
        var caret = Caret == Text.Length ? text.Length : Caret;
        Text = text;
        MoveTo(caret, selects: false);
    }

    public void MoveTo(int index, bool selects)
    {
        Caret = Boundary(Text, index);
        Anchor = selects ? Anchor : Caret;
    }

    public void Select(int anchor, int caret)
    {
        MoveTo(anchor, selects: false);
        MoveTo(caret, selects: true);
    }

    public void SelectWordAt(int index)
    {
        var (start, end) = (Boundary(Text, index), Boundary(Text, index));
        while (start > 0 && char.IsLetterOrDigit(Text[start - 1]))
            start--;
        while (end < Text.Length && char.IsLetterOrDigit(Text[end]))
            end++;
        Select(start, end > start ? end : After(start));
    }

    /// <summary>The place one character or one word before (−1) or after (1) the caret.</summary>
    public int Beside(int direction, bool byWord)
    {
        if (!byWord)
            return direction < 0 ? Boundary(Text, Caret - 1) : After(Caret);

        var index = Caret;
        var inWord = false;
        for (var next = direction < 0 ? index - 1 : index; next >= 0 && next < Text.Length; next += direction)
        {
            if (inWord && !char.IsLetterOrDigit(Text[next]))
                break;
            inWord = char.IsLetterOrDigit(Text[next]);
            index += direction;
        }
        return index;
    }

    /// <summary>Puts a text in the place of the selection.</summary>
    public void Replace(string text)
    {
        var start = Start;
        Text = string.Concat(Text.AsSpan(0, start), text, Text.AsSpan(End));
        Anchor = Caret = start + text.Length;
    }

    private int After(int index) => index + StringInfo.GetNextTextElementLength(Text, index);

    /// <summary>The last place between two characters that is not after an index.</summary>
    private static int Boundary(string text, int index)
    {
        if (index >= text.Length)
            return text.Length;
        var boundary = 0;
        for (var next = 0; next <= index; next += StringInfo.GetNextTextElementLength(text, next))
            boundary = next;
        return boundary;
    }
}
