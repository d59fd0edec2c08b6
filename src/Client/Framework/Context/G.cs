namespace glib;

/// <summary>
/// The root of the framework: one of each service for the life of the process. They are all created on first use,
/// in the order in which they stand here, and started by <see cref="Initialize"/>.
/// </summary>
public static class G
{
    // Written out so that the services come into being at the first use of this class, not at a moment the runtime picks.
    static G()
    {
    }

    public static GConfigManager ConfigManager { get; } = GConfigManager.Instance;

    public static GSceneManager SceneManager { get; } = GSceneManager.Instance;

    public static GSessionManager SessionManager { get; } = GSessionManager.Instance;

    public static GEventBridge GlobalEventBridge { get; set; } = new();

    public static GDataSystem GlobalDataSystem { get; set; } = new();

    public static GHvmManager HvmManager { get; internal set; } = new();

    public static GPluginSystem PluginSystem { get; internal set; } = new();

    public static GVersionSystem VersionSystem { get; internal set; } = new();

    public static GConfDataSystem ConfDataSystem { get; internal set; } = new();

    public static GRandomManager RandomManager { get; internal set; } = new();

    public static GgenericityManager GenericityManager { get; } = new();

    /// <summary>The default session. Null only after somebody has taken it away through the session manager.</summary>
    public static GSession S => SessionManager.GetDefaultSession()!;

    public static void Initialize()
    {
        GenericityManager.Initialize(null);
        HvmManager.Initialize(null);
        GlobalDataSystem.Initialize(null);
        GlobalEventBridge.Initialize(null);
        SessionManager.Initialize(null);
        SceneManager.Initialize(null);
        ConfigManager.Initialize(null);
        VersionSystem.Initialize(null);
        ConfDataSystem.Initialize(null);
        PluginSystem.Initialize(null);
        RandomManager.Initialize(null);
    }
}
