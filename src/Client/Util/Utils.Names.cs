using System.Globalization;
using System.Text.RegularExpressions;

// Fitting names into little room, and checking what players type.
public static partial class Utils
{
    /// <summary>Cuts the text to the width of that many Chinese characters; a Latin letter or digit takes half of one.</summary>
    public static string ShortText(string? text, int MaxWordCount) => Shorten(text, MaxWordCount, "");

    /// <summary>Like <see cref="ShortText"/>, with two dots where something was cut.</summary>
    public static string ShortenNick(string? nick, int MaxWordCount) => Shorten(nick, MaxWordCount, "..");

    public static bool IsAlphaNumericChar(string str) => str is [char letter] && char.IsAsciiLetterOrDigit(letter);

    /// <summary>The first word and the initial of the last, as in "Ada L"; a single word stays as it is.</summary>
    public static string HandleNameWithSpaces(string name) => SeveralWordsPattern().Match(name) is { Success: true } words
        ? $"{words.Groups[1].Value} {char.ToUpperInvariant(words.Groups[2].Value.TrimStart()[0])}"
        : name;

    public static string? StringTitleCase(string? text) =>
        string.IsNullOrEmpty(text) ? text : char.ToUpperInvariant(text[0]) + text[1..].ToLowerInvariant();

    public static string ConvertNullString(string? str) => str ?? "";

    [ForScripts]
    public static string? FilterText(string? content) => content;

    public static bool IsCurrentAlphabeticLanguage() =>
        Language.CurrentLanguage is not (SupportedLanguages.Chinese or SupportedLanguages.ChineseTraditional);

    public static bool IsChineseLetter(int code) => code is >= 0x4E00 and <= 0x9FFF;

    /// <summary>Whether the name is empty or holds anything but Latin letters, digits, hyphens and Chinese characters.</summary>
    public static bool HasIncludeIncorrectStr(string? str) =>
        string.IsNullOrEmpty(str) || !str.All(letter => letter == '-' || char.IsAsciiLetterOrDigit(letter) || IsChineseLetter(letter));

    public static bool SensitiveWords(string str) => SystemUtil.IsInvaild(str);

    public static bool ChatSensitiveWords(string str) => SystemUtil.IsChatInvaild(str);

    private static string Shorten(string? text, int maxWidth, string ellipsis)
    {
        if (string.IsNullOrEmpty(text))
            return "";
        if (!IsCurrentAlphabeticLanguage())
            text = text.Replace(' ', '\u3000');

        float width = 0;
        for (int start = 0, length; start < text.Length; start += length)
        {
            length = StringInfo.GetNextTextElementLength(text, start);
            width += length == 1 && char.IsAsciiLetterOrDigit(text[start]) ? 0.5f : 1;
            if (width > maxWidth)
                return text[..start] + ellipsis;
        }
        return text;
    }

    [GeneratedRegex(@"(\w+)(\s+\w+)+$")]
    private static partial Regex SeveralWordsPattern();
}
