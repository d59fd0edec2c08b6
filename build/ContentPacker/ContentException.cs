using System.Diagnostics;
using System.Xml;

namespace Velquin.ContentPacker;

/// <summary>A mistake in the content, told in words that its author can act on.</summary>
public sealed class ContentException(string message, string? file = null, int line = 0) : Exception(message)
{
    public string? File { get; } = file;

    public int Line { get; } = line;

    /// <summary>Any failure as a mistake with a place: its own, else the last line of that file that ran, else the given one.</summary>
    public static ContentException In(string file, int line, Exception failure) => failure switch
    {
        ContentException { File: not null } placed => placed,
        XmlException xml => new(xml.Message, file, xml.LineNumber),
        _ => new(failure.Message, file, LastLineOf(file, failure) ?? line),
    };

    /// <summary>One line, in the form that compilers use and editors follow.</summary>
    public override string ToString() =>
        $"{File ?? "content"}{(Line > 0 ? $"({Line})" : "")}: error: {Message.ReplaceLineEndings(" ")}";

    private static int? LastLineOf(string file, Exception failure) =>
        new StackTrace(failure, true).GetFrames().FirstOrDefault(frame => frame.GetFileName() == file)?.GetFileLineNumber();
}
