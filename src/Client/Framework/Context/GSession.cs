namespace glib;

/// <summary>The state of one login: its event bus, its two stores, its timers and the server's clock.</summary>
public sealed class GSession : ILifeControllable
{
    public string? SessionName { get; private set; }

    public GEventBridge EventBridge { get; } = new();

    /// <summary>The player's data.</summary>
    public GDataSystem DataSystem { get; } = new();

    /// <summary>The one network manager that all sessions share.</summary>
    public GNetworkManager CommunicationSystem { get; } = GNetworkManager.Instance;

    public GDataSystem StatusManager { get; } = new();

    /// <summary>Advances only while this session is the default one.</summary>
    public GTimerManager TimerManager { get; } = new();

    public GTimeService TimeService { get; } = new();

    /// <param name="context">The session's name.</param>
    public void Initialize(object? context)
    {
        SessionName = context as string;
        EventBridge.Initialize(null);
        DataSystem.Initialize(null);
        StatusManager.Initialize(null);
        TimerManager.Initialize(null);
        TimeService.Initialize(null);
    }

    /// <summary>Empties both stores and ends the connection, which is that of every other session too.</summary>
    public void Dispose()
    {
        EventBridge.Dispose();
        DataSystem.Dispose();
        CommunicationSystem.Dispose();
        StatusManager.Dispose();
        TimerManager.Dispose();
    }
}
