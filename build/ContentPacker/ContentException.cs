using System.Xml;

namespace Velquin.ContentPacker;

/// <summary>A mistake in the content, told in words that its author can act on.</summary>
public sealed class ContentException(string message, string? file = null, int line = 0) : Exception(message)
{
    public string? File { get; } = file;

    public int Line { get; } = line;

    /// <summary>What else was found in the same run.</summary>
    public IReadOnlyList<ContentException> Others { get; init; } = [];

    /// <summary>Any failure as a mistake with a line: its own, or else the given one.</summary>
    public static ContentException In(string file, int line, Exception failure) => failure switch
    {
        ContentException { File: not null } placed => placed,
        XmlException xml => new(xml.Message, file, xml.LineNumber),
        _ => new(failure.Message, file, line),
    };

    /// <summary>A line for each mistake, in the form that compilers use and editors follow.</summary>
    public override string ToString() => string.Join('\n', Others.Prepend(this).Select(Tell).Distinct());

    private static string Tell(ContentException mistake) =>
        $"{mistake.File ?? "content"}{(mistake.Line > 0 ? $"({mistake.Line})" : "")}: error: {mistake.Message.ReplaceLineEndings(" ")}";
}
