using Engine;
using Engine.Assets;

namespace glib;

/// <summary>
/// The root of the framework: one of each service for the life of the process. They are all created on first use
/// and started by <see cref="Initialize"/>; scripts rely on both orders.
/// </summary>
public static class G
{
    static G()
    {
        CreateServices();
        GameLoop.Resetting += CreateServices;
    }

    public static GConfigManager ConfigManager { get; private set; } = null!;

    public static GSceneManager SceneManager { get; private set; } = null!;

    public static GSessionManager SessionManager { get; private set; } = null!;

    public static GEventBridge GlobalEventBridge { get; set; } = null!;

    public static GDataSystem GlobalDataSystem { get; set; } = null!;

    public static GHvmManager HvmManager { get; private set; } = null!;

    public static GPluginSystem PluginSystem { get; private set; } = null!;

    public static GVersionSystem VersionSystem { get; private set; } = null!;

    public static GConfDataSystem ConfDataSystem { get; private set; } = null!;

    public static GRandomManager RandomManager { get; private set; } = null!;

    public static GgenericityManager GenericityManager { get; private set; } = null!;

    /// <summary>The default session. Null only after somebody has taken it away through the session manager.</summary>
    public static GSession S => SessionManager.GetDefaultSession()!;

    public static void Initialize()
    {
        AssetStore.RegisterTypes(typeof(G).Assembly);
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

    private static void CreateServices()
    {
        ConfigManager = GConfigManager.Instance;
        SceneManager = GSceneManager.Instance;
        SessionManager = GSessionManager.Instance;
        GlobalEventBridge = new GEventBridge();
        GlobalDataSystem = new GDataSystem();
        HvmManager = new GHvmManager();
        PluginSystem = new GPluginSystem();
        VersionSystem = new GVersionSystem();
        ConfDataSystem = new GConfDataSystem();
        RandomManager = new GRandomManager();
        GenericityManager = new GgenericityManager();
    }
}
