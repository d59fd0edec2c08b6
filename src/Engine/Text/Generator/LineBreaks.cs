using System.Buffers;

namespace Engine.Text;

/// <summary>Where a line may end.</summary>
internal static class LineBreaks
{
    public const char NoBreakSpace = '\u00A0';

    private static readonly SearchValues<char> NeverFirst =
        SearchValues.Create(",.!?:;)]}%，。、！？：；）］｝》〉」』】〕”’…％·～ー々");
    private static readonly SearchValues<char> NeverLast = SearchValues.Create("([{（［｛《〈「『【〔“‘");

    /// <summary>Blanks hang over the end of a line instead of starting the next.</summary>
    public static bool IsBlank(int code) => code is ' ' or '\t' or '\u3000' or '\u200B';

    /// <summary>CJK scripts with their punctuation, and everything beyond the basic plane.</summary>
    public static bool IsWide(int code) =>
        code >= 0x2E80 && code is <= 0xA4CF or (>= 0xAC00 and <= 0xD7AF) or (>= 0xF900 and <= 0xFAFF) or (>= 0xFE30 and <= 0xFE4F)
            or (>= 0xFF00 and <= 0xFFEF) or > 0xFFFF;

    /// <summary>Whether a line ends well between two characters, the second of which is no blank.</summary>
    public static bool IsBetweenWords(int before, int after)
    {
        if (IsBlank(before))
            return true;
        return (IsWide(before) || IsWide(after))
            && IsAllowed(before, after)
            && !(after <= char.MaxValue && NeverFirst.Contains((char)after))
            && !(before <= char.MaxValue && NeverLast.Contains((char)before));
    }

    /// <summary>Whether a word that is longer than the line may be cut between two characters.</summary>
    public static bool IsAllowed(int before, int after) => before != NoBreakSpace && after != NoBreakSpace;
}
