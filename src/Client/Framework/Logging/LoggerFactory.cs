namespace glib;

/// <summary>Makes a logger by its type key.</summary>
public static class LoggerFactory
{
    internal const string EngineConsole = "EngineConsole";

    /// <param name="param">The path of a "File" logger.</param>
    public static ILogger? GetLogger(string type, ILogFormatter formatter, object? param) => type switch
    {
        "Null" => new LoggerNull(formatter),
        "Stdout" => new Logger_Stdout(formatter, treatWarningAsError: true),
        "File" => new Logger_File(formatter, (string)param!),
        EngineConsole => new Logger_EngineConsole(formatter),
        _ => null,
    };
}
