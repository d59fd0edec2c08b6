namespace Engine;

/// <summary>How grave an entry of the <see cref="GameConsole"/> is, from the lightest up.</summary>
public enum ConsoleLevel
{
    Info,
    Warning,
    Error,
    Exception,
}
