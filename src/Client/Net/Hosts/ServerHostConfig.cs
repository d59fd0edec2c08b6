/*
 * Supplies server addresses from two separate sources. GetDevServer and its siblings read a
 * PlatformServerConfig that is built from HostSettings at first use and then kept, so changed
 * settings reach them only after SetupPlatformServer runs again or the game loop resets. GetHost
 * looks only in s_ServerConfig, which starts out empty.
 */
using Engine;

/// <summary>The built-in servers, and a table of named ones that the scripts fill for the debug host command. Main thread only.</summary>
public static class ServerHostConfig
{
    public const string DoruvivCGIPrefix = "wg";
    public const string DoruvivBaseCGI = "tavrel/mobile/";

    public static Dictionary<string, ServerHostNode> s_ServerConfig = [];

    private static PlatformServerConfig? s_platformServer;

    /// <summary>
    /// A reset puts in a new table instead of clearing the old one, so a reference kept across it
    /// goes stale.
    /// </summary>
    static ServerHostConfig() => GameLoop.Resetting += () => (s_ServerConfig, s_platformServer) = ([], null);

    public static string DoruvivDevHost => HostSettings.Current.DevelopmentWeb;

    public static string DoruvivProductionHost => HostSettings.Current.ProductionWeb;

    public static string DoruvivTcpDevHost => HostSettings.Current.DevelopmentGame;

    public static string DoruvivTcpReleaseHost => HostSettings.Current.ProductionGame;

    public static PlatformServerConfig PlatformServer
    {
        get
        {
            if (s_platformServer == null)
                SetupPlatformServer();
            return s_platformServer!;
        }
    }

    public static void SetupPlatformServer() => s_platformServer =
        new PlatformServerConfig(DoruvivDevHost, DoruvivProductionHost, DoruvivBaseCGI, DoruvivTcpDevHost, DoruvivTcpReleaseHost);

    public static string GetDevServer() => PlatformServer.wgHost;

    public static string GetProductServer() => PlatformServer.productionHost;

    public static string GetDevTcpServer() => PlatformServer.wgHostTcp;

    public static string GetProductTcpServer() => PlatformServer.productionHostTcp;

    public static string GetCGIBasePath() => PlatformServer.cgiPath;

    /// <summary>The named host joined with the parameter; the empty text, and a warning, when that cannot be done.</summary>
    public static string GetHost(string name, string? param)
    {
        if (!s_ServerConfig.TryGetValue(name, out ServerHostNode? node))
            return NoHost("no server config: name=" + name);

        string host = node.Host ?? "";
        // With host "h" and parameter "80", Port gives "h:80" and Path "h/80"; a null parameter
        // still leaves the separator, as in "h:". Domain formats the entry's name into the host,
        // so "{0}.h" under the name "a" gives "a.h/80", or just "a.h" without a parameter. Max
        // falls through to the warning.
        return node.Scheme switch
        {
            ServerHostConcatScheme.None => host,
            ServerHostConcatScheme.Port => $"{host}:{param}",
            ServerHostConcatScheme.Path => $"{host}/{param}",
            ServerHostConcatScheme.Domain => string.Format(host, name) + (string.IsNullOrEmpty(param) ? "" : "/" + param),
            _ => NoHost("not support scheme:" + node.Scheme),
        };
    }

    private static string NoHost(string reason)
    {
        Debug.LogWarning(reason);
        return "";
    }
}
