/*
 * Sends log text, debug lines and break requests to GameConsole, provided the switch is on. The
 * public log methods only pick a level and then go through one of three private writers: Write for
 * a single object, WriteFormatted for a template with arguments, WriteJoined for an array of
 * parts. Each writer tests the switch before it formats or joins, so a disabled log costs little
 * more than the call. Console visibility and the build flag ignore the switch.
 */
using System.Numerics;
using System.Text;
using Engine;
using Engine.Platform;

/// <summary>The log that nearly all code writes to: the engine's console behind one switch. Any thread.</summary>
public static class Debug
{
    /// <summary>
    /// Arguments are evaluated before the switch is tested here, so a caller whose message is
    /// costly to build should test it first, as GEventBridge.Invoke does.
    /// </summary>
    public static bool enabled = true;

    /// <summary>
    /// Shared by all threads and not thread-safe by itself, so use it only while holding the lock
    /// on it, as WriteJoined does.
    /// </summary>
    private static readonly StringBuilder _builderCache = new(short.MaxValue);

    public static bool developerConsoleVisible
    {
        get => GameConsole.IsShown;
        set => GameConsole.IsShown = value;
    }

    public static bool isDebugBuild => App.IsDevelopmentBuild;

    public static void Log(object? message) => Write(ConsoleLevel.Info, message);

    /// <summary>
    /// A bare null binds here rather than to the single-object overload, so messages can itself be
    /// null. A string[] also lands here and is joined as parts, whereas a List is written as one
    /// object.
    /// </summary>
    public static void Log(params object?[]? messages) => WriteJoined(ConsoleLevel.Info, messages);

    /// <summary>
    /// Tag and text travel as arguments, not as part of the template, so braces in them are printed
    /// as they stand: "Net" and "{x}" give "[Net] {x}".
    /// </summary>
    public static void LogWithTag(string? tag, string? msg) => WriteFormatted(ConsoleLevel.Info, null, "[{0}] {1}", tag, msg);

    public static void LogInfo(object? message, EngineObject? context) => Write(ConsoleLevel.Info, message, context);

    public static void LogFormat(string format, params object?[] args) => WriteFormatted(ConsoleLevel.Info, null, format, args);

    public static void LogFormat(EngineObject? context, string format, params object?[] args) =>
        WriteFormatted(ConsoleLevel.Info, context, format, args);

    public static void LogWarning(object? message) => Write(ConsoleLevel.Warning, message);

    public static void LogWarning(params object?[]? messages) => WriteJoined(ConsoleLevel.Warning, messages);

    public static void LogWarningFormat(string format, params object?[] args) => WriteFormatted(ConsoleLevel.Warning, null, format, args);

    public static void LogWarningFormat(EngineObject? context, string format, params object?[] args) =>
        WriteFormatted(ConsoleLevel.Warning, context, format, args);

    public static void LogError(object? message) => Write(ConsoleLevel.Error, message);

    public static void LogError(params object?[]? messages) => WriteJoined(ConsoleLevel.Error, messages);

    public static void LogErrorFormat(string format, params object?[] args) => WriteFormatted(ConsoleLevel.Error, null, format, args);

    public static void LogErrorFormat(EngineObject? context, string format, params object?[] args) =>
        WriteFormatted(ConsoleLevel.Error, context, format, args);

    public static void LogException(Exception exception) => Write(ConsoleLevel.Exception, exception);

    public static void LogException(Exception exception, EngineObject? context) => Write(ConsoleLevel.Exception, exception, context);

    /// <summary>Checks nothing: assertions in scripts never stop a running game.</summary>
    public static void Assert(bool condition)
    {
    }

    /// <inheritdoc cref="Assert(bool)"/>
    public static void Assert(bool condition, object? message)
    {
    }

    /// <inheritdoc cref="Assert(bool)"/>
    public static void Assert(bool condition, string format, params object?[] args)
    {
    }

    public static void Break()
    {
        // Only sets a flag on the console, whereas DebugBreak calls into it directly.
        if (enabled)
            GameConsole.BreakRequested = true;
    }

    public static void DebugBreak()
    {
        if (enabled)
            GameConsole.BreakIntoDebugger();
    }

    public static void ClearDeveloperConsole()
    {
        if (enabled)
            GameConsole.Clear();
    }

    /// <summary>
    /// Each shorter overload fills in one default and calls the next: white, then duration 0, then
    /// depth test on. Only the longest tests the switch.
    /// </summary>
    public static void DrawLine(Vector3 start, Vector3 end) => DrawLine(start, end, Color.White);

    public static void DrawLine(Vector3 start, Vector3 end, Color color) => DrawLine(start, end, color, 0);

    public static void DrawLine(Vector3 start, Vector3 end, Color color, float duration) => DrawLine(start, end, color, duration, true);

    public static void DrawLine(Vector3 start, Vector3 end, Color color, float duration, bool depthTest)
    {
        if (enabled)
            GameConsole.DrawLine(start, end, color, duration, depthTest);
    }

    public static void DrawRay(Vector3 start, Vector3 dir) => DrawRay(start, dir, Color.White);

    public static void DrawRay(Vector3 start, Vector3 dir, Color color) => DrawRay(start, dir, color, 0);

    public static void DrawRay(Vector3 start, Vector3 dir, Color color, float duration) => DrawRay(start, dir, color, duration, true);

    public static void DrawRay(Vector3 start, Vector3 dir, Color color, float duration, bool depthTest)
    {
        if (enabled)
            GameConsole.DrawRay(start, dir, color, duration, depthTest);
    }

    private static void Write(ConsoleLevel level, object? message, EngineObject? context = null)
    {
        if (enabled)
            GameConsole.Write(level, message, context);
    }

    /// <summary>
    /// A malformed template, or one that asks for more arguments than given, throws FormatException
    /// to the code that logs, but only while the switch is on. "{0} {1}" with one argument is such
    /// a case.
    /// </summary>
    private static void WriteFormatted(ConsoleLevel level, EngineObject? context, string format, params ReadOnlySpan<object?> args)
    {
        if (enabled)
            GameConsole.Write(level, string.Format(format, args), context);
    }

    private static void WriteJoined(ConsoleLevel level, object?[]? messages)
    {
        if (!enabled)
            return;

        string text;
        // The lock covers only the joining. The text is a finished string by the time the console
        // is called, so a slow write does not keep other threads from using the builder.
        lock (_builderCache)
            text = _builderCache.Concat(messages);
        GameConsole.Write(level, text);
    }
}
