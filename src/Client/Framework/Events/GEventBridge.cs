namespace glib;

/// <summary>
/// An event bus keyed by text. A listener may raise other types and may add or remove listeners; changes to the type
/// being raised wait until that raise has ended. A failing listener is logged and the others still run.
/// </summary>
public sealed class GEventBridge : ILifeControllable
{
    private const int ActionTypeAdd = 1;
    private const int ActionTypeRemove = 2;
    private const int ExpectedTypes = 256;

    private readonly bool _logEnabled = true;
    private readonly List<string> s_invokingTypeList = new(8);
    private readonly List<TypedAction> s_typedActionList = new(64);

    // The tables are dictionaries for their order, which scripts count on: a new listener takes the slot emptied last.
    private readonly Dictionary<string, Dictionary<Action<object?>, int>> s_eventListenerDict = new(ExpectedTypes);
    private bool s_quitted;

    public void Initialize(object? context)
    {
    }

    /// <summary>Leaves the listeners in place: a session's bus is used again after a logout.</summary>
    public void Dispose()
    {
    }

    public void AddListener(string type, Action<object?>? handler) => Change(ActionTypeAdd, type, handler);

    public void RemoveListener(string type, Action<object?>? handler) => Change(ActionTypeRemove, type, handler);

    /// <exception cref="InvalidOperationException">The type is being raised already.</exception>
    public void Invoke(string? type, object? args = null)
    {
        MainThreadGuard.Check();
        if (_logEnabled && Debug.enabled)
            Debug.Log($"GEventBridge.Invoke:{type}:{Describe(args)}");
        if (type == null || s_quitted)
            return;
        if (s_invokingTypeList.Contains(type))
            throw new InvalidOperationException("cyclic invocation of an event will lead to an application anr: " + type);

        s_invokingTypeList.Add(type);
        GameCrashHelper.Instance.AddEventLog(type, args);
        CallListeners(type, args);
        s_invokingTypeList.Remove(type);
        ApplyDeferredChanges(type);
    }

    /// <summary>Removes every listener at once; a raise in progress calls nobody further.</summary>
    public void RemoveAll()
    {
        if (s_quitted)
            return;

        DropListeners();
        Debug.Log("remove all event listeners");
        GameCrashHelper.Instance.Log("remove all event listeners");
    }

    /// <summary>Makes the bus inert for the rest of the process.</summary>
    public void ClearOnApplicationQuit()
    {
        DropListeners();
        s_quitted = true;
    }

    // Records such as a login result carry tokens, so only plain values are written out.
    private static object? Describe(object? args) => args is null or IConvertible ? args : args.GetType();

    private void Change(int actionType, string type, Action<object?>? handler)
    {
        MainThreadGuard.Check();
        if (handler == null || s_quitted)
            return;

        if (s_invokingTypeList.Contains(type))
        {
            s_typedActionList.Add(new TypedAction(actionType, type, handler));
            return;
        }

        if (!s_eventListenerDict.TryGetValue(type, out var listeners))
        {
            listeners = [];
            s_eventListenerDict[type] = listeners;
        }
        if (actionType == ActionTypeAdd)
            listeners[handler] = 1;
        else
            listeners.Remove(handler);
    }

    private void CallListeners(string type, object? args)
    {
        if (!s_eventListenerDict.TryGetValue(type, out var listeners))
            return;

        foreach ((Action<object?> listener, _) in listeners)
        {
            try
            {
                listener(args);
            }
            catch (Exception error)
            {
                Debug.LogError($"exception raise on invoke event({type}) {listener.Method.DeclaringType}.{listener.Method.Name}:{error}");
            }
        }
    }

    private void ApplyDeferredChanges(string type)
    {
        for (int i = 0; i < s_typedActionList.Count; i++)
        {
            TypedAction change = s_typedActionList[i];
            if (change.listenerType != type)
                continue;
            s_typedActionList.RemoveAt(i--);
            Change(change.actionType, type, change.handler);
        }
    }

    private void DropListeners()
    {
        // Emptying a table also ends a walk over it.
        foreach (var listeners in s_eventListenerDict.Values)
            listeners.Clear();
        s_eventListenerDict.Clear();
        s_invokingTypeList.Clear();
        s_typedActionList.Clear();
    }

    private readonly record struct TypedAction(int actionType, string listenerType, Action<object?> handler);
}
