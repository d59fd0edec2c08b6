/// <summary>For scripts that dispatch events of their own; the client's go through <see cref="EventCenter"/>.</summary>
public static class EventDispatcher
{
    /// <summary>Hears an event with its arguments.</summary>
    public delegate void EventHandler(params object?[] args);
}
