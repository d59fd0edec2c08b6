using System.Collections;
using Engine.Assets;

namespace glib;

/// <summary>Keeps the named loggers, one for each type key. A new logger is silent until it is enabled.</summary>
[BuiltInOnly]
public sealed class LogSystem : Singleton<LogSystem>, IRoutineInitializable, IInitializable
{
    private readonly ILogFormatter _logFormatter = LogFormatterFactory.GetFormatter(LogFormatterType.Default)!;
    private readonly Dictionary<string, ILogger?> _dicLoggers = [];
    private ILogger? _defaultLogger;

    public ILogger Default => _defaultLogger ??= GetLogger(LoggerFactory.EngineConsole, null)!;

    public IEnumerator InitializeInRoutine(object? context)
    {
        Initialize(context);
        yield break;
    }

    public void Initialize(object? context)
    {
    }

    /// <summary>The logger of that type, made on the first request; null for a type that the factory does not know.</summary>
    public ILogger? GetLogger(string? type, object? param = null)
    {
        type ??= "";
        if (!_dicLoggers.TryGetValue(type, out ILogger? logger))
        {
            logger = LoggerFactory.GetLogger(type, _logFormatter, param);
            _dicLoggers[type] = logger;
        }
        return logger;
    }
}
