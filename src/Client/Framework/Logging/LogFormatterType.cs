namespace glib;

/// <summary>The line formats that <see cref="LogFormatterFactory"/> knows.</summary>
public enum LogFormatterType
{
    Default,
}
