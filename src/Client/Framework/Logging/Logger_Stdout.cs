namespace glib;

/// <summary>Writes lines to standard output, and the grave ones to standard error.</summary>
public sealed class Logger_Stdout(ILogFormatter formatter, bool treatWarningAsError) : LoggerAdapter(formatter)
{
    private readonly bool _treatWarningAsError = treatWarningAsError;

    protected override void InternalAppendLog(LogLevel level, object message)
    {
        if (!_enabled)
            return;

        bool isGrave = level >= (_treatWarningAsError ? LogLevel.Warning : LogLevel.Error);
#pragma warning disable RS0030 // This logger is the one that writes there.
        (isGrave ? Console.Error : Console.Out).WriteLine(message);
#pragma warning restore RS0030
    }
}
