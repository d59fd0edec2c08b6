namespace Engine;

/// <summary>The <see cref="GameConsole"/> as an object, for code that is handed its logger.</summary>
public sealed class ConsoleLogger
{
    public void Log(ConsoleLevel level, object? message) => GameConsole.Write(level, message);
}
