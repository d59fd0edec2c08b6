/*
 * Builds each line from the level's name and the given parts. The overloads for one to four
 * strings add no separator, and a null part leaves no trace: "a", null and "b" give "[level]ab".
 */
using System.Text;

namespace glib;

/// <summary>Puts the level in brackets before one to four parts, and bare before an array or a formatted text.</summary>
public sealed class LogFormatterDefault : ILogFormatter
{
    private static readonly StringBuilder _builderCache = new(4096);

    public string Format(LogLevel level, string? message) => $"[{level}]{message}";

    public string Format(LogLevel level, string? m0, string? m1) => $"[{level}]{m0}{m1}";

    public string Format(LogLevel level, string? m0, string? m1, string? m2) => $"[{level}]{m0}{m1}{m2}";

    public string Format(LogLevel level, string? m0, string? m1, string? m2, string? m3) => $"[{level}]{m0}{m1}{m2}{m3}";

    public string Format(LogLevel level, params object?[]? messages) => _builderCache.Concat(messages, prefix: level.ToString());

    /// <summary>
    /// The level is added after formatting, with nothing between: "{0}/{1}" with 3 and 4 gives the
    /// level's name followed by "3/4".
    /// </summary>
    public string FormatFormat(LogLevel level, string format, params object?[] args) => level + string.Format(format, args);

    /// <summary>
    /// An exception that was never thrown has a null StackTrace, so the last line stays empty.
    /// </summary>
    public string FormatException(LogLevel level, string? message, Exception exception) =>
        $"[{level}]{message}\n Exception:{exception.Message}\n{exception.StackTrace}";
}
