namespace Engine;

/// <summary>Calls foreign code so that its failure is logged and ends only that call.</summary>
public static class Guarded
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

    /// <summary>Runs the actions of a list, which may change meanwhile: one that is added behind the present one is run too.</summary>
    public static void RunEach(List<Action> actions)
    {
        for (int i = 0; i < actions.Count; i++)
            Run(actions[i]);
    }

    /// <inheritdoc cref="RunEach(List{Action})"/>
    public static void RunEach<T>(List<Action<T>> actions, T argument)
    {
        for (int i = 0; i < actions.Count; i++)
            Run(actions[i], argument);
    }

    /// <summary>Calls the handlers of an event one by one, so that a failing one does not keep the others from running.</summary>
    public static void Raise(Action? handlers)
    {
        foreach (Action handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler);
    }

    /// <inheritdoc cref="Raise(Action)"/>
    public static void Raise<T>(Action<T>? handlers, T argument)
    {
        foreach (Action<T> handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler, argument);
    }

    /// <inheritdoc cref="Raise(Action)"/>
    public static void Raise<T1, T2>(Action<T1, T2>? handlers, T1 first, T2 second)
    {
        foreach (Action<T1, T2> handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(first, second);
            }
            catch (Exception exception)
            {
                GameConsole.Exception(exception);
            }
        }
    }
}
