namespace Engine;

/// <summary>Calls foreign code so that its failure is logged and ends only that call.</summary>
public static class Guarded
{
    // What the calls of RunEach that are under way have run so far, the innermost last. Kept, because messages must not allocate.
    [ThreadStatic]
    private static List<Delegate>? _started;

    private static List<Delegate> Started => _started ??= [];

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

    /// <summary>
    /// Runs each action of a list once. The list may change meanwhile: one that is added is run too, and one that takes itself off keeps no
    /// other from running.
    /// </summary>
    public static void RunEach(List<Action> actions)
    {
        int started = Started.Count;
        while (StartNext(actions, started) is { } next)
            Run(next);
        Started.RemoveRange(started, Started.Count - started);
    }

    /// <inheritdoc cref="RunEach(List{Action})"/>
    public static void RunEach<T>(List<Action<T>> actions, T argument)
    {
        int started = Started.Count;
        while (StartNext(actions, started) is { } next)
            Run(next, argument);
        Started.RemoveRange(started, Started.Count - started);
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

    private static T? StartNext<T>(List<T> actions, int started) where T : Delegate
    {
        foreach (T action in actions)
        {
            if (Started.IndexOf(action, started) < 0)
            {
                Started.Add(action);
                return action;
            }
        }

        return null;
    }
}
