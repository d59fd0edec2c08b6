namespace glib;

/// <summary>Hands out the shared formatter of a line format.</summary>
public static class LogFormatterFactory
{
    private static readonly Dictionary<int, ILogFormatter> _dicFormatters = new()
    {
        [(int)LogFormatterType.Default] = new LogFormatterDefault(),
    };

    public static ILogFormatter? GetFormatter(LogFormatterType formatterType) => _dicFormatters.GetValueOrDefault((int)formatterType);
}
