namespace glib;

/// <summary>Writes entries to a new file with nothing between them. The text is complete once the logger is disposed.</summary>
public sealed class Logger_File : LoggerAdapter
{
    private readonly string _filePath;
    private TextWriter? _textWriter;

    public Logger_File(ILogFormatter formatter, string path) : base(formatter)
    {
        _filePath = path;
        _textWriter = new StreamWriter(new FileStream(_filePath, FileMode.Create, FileAccess.ReadWrite));
    }

    public override void Dispose()
    {
        _textWriter?.Dispose();
        _textWriter = null;
    }

    protected override void InternalAppendLog(LogLevel level, object message)
    {
        if (_enabled)
            _textWriter?.Write(message);
    }
}
