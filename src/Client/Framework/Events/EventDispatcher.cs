/// <summary>Dispatches events apart from those of the client, which go through <see cref="EventCenter"/>.</summary>
[ForScripts]
public static class EventDispatcher
{
    /// <summary>Hears an event with its arguments.</summary>
    public delegate void EventHandler(params object?[] args);
}
