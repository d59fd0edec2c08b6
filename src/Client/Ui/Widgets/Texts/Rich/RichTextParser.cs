using System.Text.RegularExpressions;

/// <summary>Pairs the "material" tags of a text. They nest; one without a partner is passed over.</summary>
public sealed partial class RichTextParser
{
    private const string endStr = "</material>";

    private readonly Stack<RichTextTagParser> tagParserStack = [];
    private readonly List<RichTextTag> tagList = [];

    [GeneratedRegex("</*material[^>]*>")]
    private static partial Regex regex { get; }

    /// <param name="tags">The parser's own list, which the next call fills anew.</param>
    public void Parse(string text, out List<RichTextTag> tags)
    {
        tagParserStack.Clear();
        tagList.Clear();
        tags = tagList;
        foreach (Match match in regex.Matches(text))
        {
            if (match.Value != endStr)
            {
                tagParserStack.Push(new RichTextTagParser { content = match.Value, start = match.Index + match.Length });
            }
            else if (tagParserStack.TryPop(out RichTextTagParser? open))
            {
                open.end = match.Index - 1;
                if (open.end >= open.start && open.Parse() is { } tag)
                    tagList.Add(tag);
            }
        }
    }
}
