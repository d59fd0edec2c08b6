/*
 * Takes the attributes of an underline from RichTextTagParser, which calls SetValue once for each
 * key=value pair, so the last of a repeated key wins and an unknown key changes nothing.
 */
using Engine;

/// <summary>A bar below some words, which may be a link.</summary>
public sealed class RichTextUnderlineTag : RichTextTag
{
    public Color color = Color.White;
    public float height = 1;
    public string? eventName, eventParameter;

    public override RichTextTagType tagType => RichTextTagType.Underline;

    public override void SetValue(string key, string value)
    {
        switch (key)
        {
            case "c":
                Color.TryParseHtml(value, out color);
                break;
            case "h":
                // "20" gives 16, and "-1" or "abc" gives 0, which leaves a bar without thickness
                // but keeps the click area.
                height = RichTextTagParser.Measure(value);
                break;
            case "n":
                eventName = value;
                break;
            case "p":
                eventParameter = value;
                break;
        }
    }
}
