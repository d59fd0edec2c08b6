using Engine;

namespace glib;

/// <summary>Writes to the engine's console.</summary>
public sealed class Logger_EngineConsole(ILogFormatter formatter) : LoggerAdapter(formatter)
{
    private readonly ConsoleLogger _logger = GameConsole.Logger;

    protected override void InternalAppendLog(LogLevel level, object message)
    {
        if (_enabled)
            _logger.Log(ConsoleLevelOf(level), message);
    }

    private static ConsoleLevel ConsoleLevelOf(LogLevel level) => level switch
    {
        <= LogLevel.Message => ConsoleLevel.Info,
        LogLevel.Warning => ConsoleLevel.Warning,
        _ => ConsoleLevel.Error,
    };
}
