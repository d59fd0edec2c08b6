/*
 * Offers the same set of overloads for an explicit level and for each named one, so callers can
 * pass parts without joining them first. The static Log class forwards single messages to the
 * default logger, and GeneralUtilsWapper holds a logger directly, which bypasses the switch in
 * Log.
 */
namespace glib;

/// <summary>A named logger. Every level takes one to four parts, an array of parts, or a format with its arguments.</summary>
public interface ILogger : IDisposable
{
    /// <summary>
    /// Separate from Log.enabled: turning that one off leaves this logger's own state as it was.
    /// </summary>
    void SetEnable(bool enabled);

    void Log(LogLevel level, object? message);
    void Log(LogLevel level, object? m0, object? m1);
    void Log(LogLevel level, object? m0, object? m1, object? m2);
    void Log(LogLevel level, object? m0, object? m1, object? m2, object? m3);
    /// <summary>
    /// Takes five or more parts, or an existing array. A string[] passed alone binds here and
    /// counts as parts, but an int[] binds to the single-object overload, since its elements are
    /// not references.
    /// </summary>
    void Log(LogLevel level, params object?[]? messages);
    void LogFormat(LogLevel level, string format, params object?[] args);

    void Debug(object? message);
    void Debug(object? m0, object? m1);
    void Debug(object? m0, object? m1, object? m2);
    void Debug(object? m0, object? m1, object? m2, object? m3);
    void Debug(params object?[]? messages);
    void DebugFormat(string format, params object?[] args);

    void Message(object? message);
    void Message(object? m0, object? m1);
    void Message(object? m0, object? m1, object? m2);
    void Message(object? m0, object? m1, object? m2, object? m3);
    void Message(params object?[]? messages);
    void MessageFormat(string format, params object?[] args);

    void Warning(object? message);
    void Warning(object? m0, object? m1);
    void Warning(object? m0, object? m1, object? m2);
    void Warning(object? m0, object? m1, object? m2, object? m3);
    void Warning(params object?[]? messages);
    void WarningFormat(string format, params object?[] args);

    /// <summary>
    /// Log.Error calls this even while Log.enabled is false.
    /// </summary>
    void Error(object? message);
    void Error(object? m0, object? m1);
    void Error(object? m0, object? m1, object? m2);
    void Error(object? m0, object? m1, object? m2, object? m3);
    void Error(params object?[]? messages);
    void ErrorFormat(string format, params object?[] args);

    /// <summary>
    /// The exception comes first and no level is passed, unlike in the Log overloads.
    /// </summary>
    void Exception(Exception exception, object? message);
    void ExceptionFormat(Exception exception, string format, params object?[] args);

    void Fatal(object? message);
    void Fatal(object? m0, object? m1);
    void Fatal(object? m0, object? m1, object? m2);
    void Fatal(object? m0, object? m1, object? m2, object? m3);
    void Fatal(params object?[]? messages);
    void FatalFormat(string format, params object?[] args);
}
