using glib;

/// <summary>The event bus of whichever session is the default one at the moment of the call.</summary>
public static class EventCenter
{
    public static void AddListener(string type, Action<object?>? handler) => G.S.EventBridge.AddListener(type, handler);

    public static void RemoveListener(string type, Action<object?>? handler) => G.S.EventBridge.RemoveListener(type, handler);

    public static void Invoke(string? type, object? args = null) => G.S.EventBridge.Invoke(type, args);

    public static void RemoveAll() => G.S.EventBridge.RemoveAll();

    public static void ClearOnApplicationQuit() => G.S.EventBridge.ClearOnApplicationQuit();
}
