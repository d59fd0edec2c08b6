namespace glib;

/// <summary>A logger that writes nothing.</summary>
public sealed class LoggerNull(ILogFormatter formatter) : LoggerAdapter(formatter);
