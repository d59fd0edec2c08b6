namespace glib;

/// <summary>Writes to the default named logger. Errors pass this switch always; the logger has a switch of its own.</summary>
public static class Log
{
    public static bool enabled;

    private static ILogger? Gated => enabled ? LogSystem.Instance.Default : null;

    public static void Debug(object? message) => Gated?.Debug(message);

    public static void Message(object? message) => Gated?.Message(message);

    public static void Warning(object? message) => Gated?.Warning(message);

    public static void Error(object? message) => LogSystem.Instance.Default.Error(message);

    public static void Exception(Exception exception, object? message) => Gated?.Exception(exception, message);

    public static void Fatal(object? message) => Gated?.Fatal(message);
}
