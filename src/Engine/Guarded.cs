namespace Engine;

/// <summary>Calls foreign code so that its failure is logged and ends only that call.</summary>
internal static class Guarded
{
    public static void Run(Action? action, EngineObject? context = null)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception exception)
        {
            GameConsole.Exception(exception, context);
        }
    }

    public static void Run<T>(Action<T>? action, T argument, EngineObject? context = null)
    {
        try
        {
            action?.Invoke(argument);
        }
        catch (Exception exception)
        {
            GameConsole.Exception(exception, context);
        }
    }
}
