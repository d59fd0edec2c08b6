namespace glib;

/// <summary>How grave an entry of a named logger is. Lines show the level by this name.</summary>
public enum LogLevel
{
    Debug,
    Message,
    Warning,
    Error,
    Exception,
    Fatal,
}
