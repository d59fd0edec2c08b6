using System.Diagnostics;
using System.Numerics;

namespace Engine;

/// <summary>The log of the running program. It is always on and may be written from any thread.</summary>
public static class GameConsole
{
    private static int _errorCount;

    [ThreadStatic]
    private static bool _isTellingListeners;

    /// <summary>Every entry, on the thread that wrote it. What a listener writes or raises goes to standard error only.</summary>
    public static event Action<ConsoleEntry>? Written;

    /// <summary>The lightest level that goes to standard error; null keeps it silent.</summary>
    public static ConsoleLevel? EchoFrom { get; set; } = ConsoleLevel.Warning;

    /// <summary>Errors and exceptions since the program started.</summary>
    public static int ErrorCount => Volatile.Read(ref _errorCount);

    public static ConsoleLogger Logger { get; } = new();

    /// <summary>Whether an on-screen console was asked for. The engine draws none.</summary>
    public static bool IsShown { get; set; }

    /// <summary>Whether somebody asked to halt the game for a look. Nothing halts by itself.</summary>
    public static bool BreakRequested { get; set; }

    public static void Info(object? message, object? subject = null) => Write(ConsoleLevel.Info, message, subject);

    public static void Warning(object? message, object? subject = null) => Write(ConsoleLevel.Warning, message, subject);

    public static void Error(object? message, object? subject = null) => Write(ConsoleLevel.Error, message, subject);

    public static void Exception(Exception exception, object? subject = null) => Write(ConsoleLevel.Exception, exception, subject);

    public static void Write(ConsoleLevel level, object? message, object? subject = null)
    {
        var entry = new ConsoleEntry(level, message?.ToString() ?? "null", subject, message as Exception);
        if (entry.IsError)
            Interlocked.Increment(ref _errorCount);
        if (level >= EchoFrom)
#pragma warning disable RS0030 // All logs end here.
            Console.Error.WriteLine(entry.ToString());
#pragma warning restore RS0030
        if (_isTellingListeners)
            return;

        _isTellingListeners = true;
        Guarded.Raise(Written, entry);
        _isTellingListeners = false;
    }

    /// <summary>Stops in the debugger when one is attached.</summary>
    public static void BreakIntoDebugger()
    {
        if (Debugger.IsAttached)
            Debugger.Break();
    }

    /// <summary>Accepted for scripts that expect an on-screen console; there is nothing to clear.</summary>
    public static void Clear()
    {
    }

    /// <summary>Accepted and never drawn.</summary>
    public static void DrawLine(Vector3 from, Vector3 to, Color color = default, float seconds = 0, bool depthTest = true)
    {
    }

    /// <summary>Accepted and never drawn.</summary>
    public static void DrawRay(Vector3 from, Vector3 direction, Color color = default, float seconds = 0, bool depthTest = true)
    {
    }
}
