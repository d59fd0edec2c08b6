using System.Globalization;
using System.Text.RegularExpressions;

/// <summary>An opening "material" tag, and the stretch of text that it applies to.</summary>
public sealed partial class RichTextTagParser
{
    /// <summary>Texts come from servers and players too, and must not be able to cover the screen.</summary>
    private const float LargestMeasure = 16;

    public string content = "";
    public int start, end;

    [GeneratedRegex(@"<material=([^>\s]+)([^>]*)>")]
    private static partial Regex tagRegex { get; }

    [GeneratedRegex(@"(?<!\w)(\w+)=([^\s]+)")]
    private static partial Regex paraRegex { get; }

    /// <summary>Null for anything but an underline.</summary>
    public RichTextTag? Parse()
    {
        Match match = tagRegex.Match(content);
        if (match.Groups[1].Value != "underline")
            return null;

        var tag = new RichTextUnderlineTag { start = start, end = end };
        ReadAttributes(match.Groups[2].Value, tag.SetValue);
        return tag;
    }

    internal static void ReadAttributes(string attributes, Action<string, string> apply)
    {
        foreach (Match attribute in paraRegex.Matches(attributes))
            apply(attribute.Groups[1].Value, attribute.Groups[2].Value);
    }

    /// <summary>What is no positive number counts as 0.</summary>
    internal static float Measure(string value) =>
        float.TryParse(value, CultureInfo.InvariantCulture, out float number) && number > 0 ? Math.Min(number, LargestMeasure) : 0;
}
