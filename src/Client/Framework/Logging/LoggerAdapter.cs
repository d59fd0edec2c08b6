namespace glib;

/// <summary>The base of all loggers: it formats every kind of call into a line and leaves the writing to the subclass.</summary>
public abstract class LoggerAdapter(ILogFormatter formatter) : ILogger
{
    protected bool _enabled;

    private readonly ILogFormatter _formatter = formatter;

    public virtual void Dispose()
    {
    }

    public void SetEnable(bool enabled) => _enabled = enabled;

    public virtual void Log(LogLevel level, object? message) => InternalAppendLog(level, _formatter.Format(level, message?.ToString()));

    public virtual void Log(LogLevel level, object? m0, object? m1) =>
        InternalAppendLog(level, _formatter.Format(level, m0?.ToString(), m1?.ToString()));

    public virtual void Log(LogLevel level, object? m0, object? m1, object? m2) =>
        InternalAppendLog(level, _formatter.Format(level, m0?.ToString(), m1?.ToString(), m2?.ToString()));

    public virtual void Log(LogLevel level, object? m0, object? m1, object? m2, object? m3) =>
        InternalAppendLog(level, _formatter.Format(level, m0?.ToString(), m1?.ToString(), m2?.ToString(), m3?.ToString()));

    public virtual void Log(LogLevel level, params object?[]? messages) => InternalAppendLog(level, _formatter.Format(level, messages));

    public virtual void LogFormat(LogLevel level, string format, params object?[] args) =>
        InternalAppendLog(level, _formatter.FormatFormat(level, format, args));

    public virtual void Debug(object? message) => Log(LogLevel.Debug, message);
    public virtual void Debug(object? m0, object? m1) => Log(LogLevel.Debug, m0, m1);
    public virtual void Debug(object? m0, object? m1, object? m2) => Log(LogLevel.Debug, m0, m1, m2);
    public virtual void Debug(object? m0, object? m1, object? m2, object? m3) => Log(LogLevel.Debug, m0, m1, m2, m3);
    public virtual void Debug(params object?[]? messages) => Log(LogLevel.Debug, messages);
    public virtual void DebugFormat(string format, params object?[] args) => LogFormat(LogLevel.Debug, format, args);

    public virtual void Message(object? message) => Log(LogLevel.Message, message);
    public virtual void Message(object? m0, object? m1) => Log(LogLevel.Message, m0, m1);
    public virtual void Message(object? m0, object? m1, object? m2) => Log(LogLevel.Message, m0, m1, m2);
    public virtual void Message(object? m0, object? m1, object? m2, object? m3) => Log(LogLevel.Message, m0, m1, m2, m3);
    public virtual void Message(params object?[]? messages) => Log(LogLevel.Message, messages);
    public virtual void MessageFormat(string format, params object?[] args) => LogFormat(LogLevel.Message, format, args);

    public virtual void Warning(object? message) => Log(LogLevel.Warning, message);
    public virtual void Warning(object? m0, object? m1) => Log(LogLevel.Warning, m0, m1);
    public virtual void Warning(object? m0, object? m1, object? m2) => Log(LogLevel.Warning, m0, m1, m2);
    public virtual void Warning(object? m0, object? m1, object? m2, object? m3) => Log(LogLevel.Warning, m0, m1, m2, m3);
    public virtual void Warning(params object?[]? messages) => Log(LogLevel.Warning, messages);
    public virtual void WarningFormat(string format, params object?[] args) => LogFormat(LogLevel.Warning, format, args);

    public virtual void Error(object? message) => Log(LogLevel.Error, message);
    public virtual void Error(object? m0, object? m1) => Log(LogLevel.Error, m0, m1);
    public virtual void Error(object? m0, object? m1, object? m2) => Log(LogLevel.Error, m0, m1, m2);
    public virtual void Error(object? m0, object? m1, object? m2, object? m3) => Log(LogLevel.Error, m0, m1, m2, m3);
    public virtual void Error(params object?[]? messages) => Log(LogLevel.Error, messages);
    public virtual void ErrorFormat(string format, params object?[] args) => LogFormat(LogLevel.Error, format, args);

    public virtual void Fatal(object? message) => Log(LogLevel.Fatal, message);
    public virtual void Fatal(object? m0, object? m1) => Log(LogLevel.Fatal, m0, m1);
    public virtual void Fatal(object? m0, object? m1, object? m2) => Log(LogLevel.Fatal, m0, m1, m2);
    public virtual void Fatal(object? m0, object? m1, object? m2, object? m3) => Log(LogLevel.Fatal, m0, m1, m2, m3);
    public virtual void Fatal(params object?[]? messages) => Log(LogLevel.Fatal, messages);
    public virtual void FatalFormat(string format, params object?[] args) => LogFormat(LogLevel.Fatal, format, args);

    public virtual void Exception(Exception exception, object? message) =>
        InternalAppendLog(LogLevel.Exception, _formatter.FormatException(LogLevel.Exception, message?.ToString(), exception));

    public virtual void ExceptionFormat(Exception exception, string format, params object?[] args) =>
        Exception(exception, string.Format(format, args));

    protected virtual void InternalAppendLog(LogLevel level, object message)
    {
    }
}
