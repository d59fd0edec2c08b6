namespace Engine;

/// <summary>Calls foreign code so that its failure is logged and ends only that call.</summary>
public static class Guarded
{
    // Whose turn comes in the walks that are under way, the innermost last. Kept, because messages must not allocate.
    [ThreadStatic]
    private static List<Delegate>? _turns;

    private static List<Delegate> Turns => _turns ??= [];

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
    /// other from running. What that one adds waits for the next time.
    /// </summary>
    public static void RunEach(List<Action> actions) => Walk(actions, 0, static (action, _) => Run(action));

    /// <inheritdoc cref="RunEach(List{Action})"/>
    public static void RunEach<T>(List<Action<T>> actions, T argument) =>
        Walk(actions, argument, static (action, argument) => Run(action, argument));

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

    private static void Walk<TAction, T>(List<TAction> actions, T argument, Action<TAction, T> run) where TAction : Delegate
    {
        int first = Turns.Count;
        AddTurns(actions, 0, first);
        for (int i = first; i < Turns.Count; i++)
        {
            var action = (TAction)Turns[i];
            if (!actions.Contains(action))
                continue;

            int count = actions.Count;
            run(action, argument);

            // One that has gone may have added its successor, which would do the same, and so on for ever.
            if (actions.Contains(action))
                AddTurns(actions, count, first);
        }

        Turns.RemoveRange(first, Turns.Count - first);
    }

    private static void AddTurns<TAction>(List<TAction> actions, int from, int first) where TAction : Delegate
    {
        for (int i = from; i < actions.Count; i++)
        {
            if (Turns.IndexOf(actions[i], first) < 0)
                Turns.Add(actions[i]);
        }
    }
}
