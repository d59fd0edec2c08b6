/// <summary>The servers of a publishing platform, for development ("wg") and for production; each host is "address:port".</summary>
public sealed class PlatformServerConfig(string wgHost, string productionHost, string cgiPath, string wgHostTcp, string productionHostTcp)
{
    public string wgHost = wgHost;
    public string productionHost = productionHost;
    public string cgiPath = cgiPath;
    public string wgHostTcp = wgHostTcp;
    public string productionHostTcp = productionHostTcp;
}
