/*
 * Defines how a level and its message parts become one string, with separate methods for templates
 * and exceptions.
 */
namespace glib;

/// <summary>Turns the parts of a log entry into its line.</summary>
public interface ILogFormatter
{
    string Format(LogLevel level, string? message);

    string Format(LogLevel level, string? m0, string? m1);

    string Format(LogLevel level, string? m0, string? m1, string? m2);

    string Format(LogLevel level, string? m0, string? m1, string? m2, string? m3);

    /// <summary>
    /// Five parts, or one not typed as string, bind here: Format(level, 5) arrives as an array
    /// holding 5.
    /// </summary>
    string Format(LogLevel level, params object?[]? messages);

    string FormatFormat(LogLevel level, string format, params object?[] args);

    string FormatException(LogLevel level, string? message, Exception exception);
}
