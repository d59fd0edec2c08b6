using System.Net.NetworkInformation;

namespace Engine.Platform;

/// <summary>Knows how the machine is connected. Asking the system is slow, so it is asked again only after a change.</summary>
internal static class NetworkWatch
{
    private static volatile Reachability _current = Measure();

    public static Reachability Current => _current;

    static NetworkWatch()
    {
        try
        {
            NetworkChange.NetworkAddressChanged += (_, _) => _current = Measure();
        }
        catch (NetworkInformationException)
        {
            // A sandbox may forbid listening; the first answer then stands.
        }
    }

    private static Reachability Measure()
    {
        try
        {
            return NetworkInterface.GetAllNetworkInterfaces().Select(ReachOf).DefaultIfEmpty().Max();
        }
        catch (NetworkInformationException)
        {
            // Trying to connect is better than telling the player that there is no network.
            return Reachability.LocalNetwork;
        }
    }

    private static Reachability ReachOf(NetworkInterface network)
    {
        // Tunnels report their state as unknown while they work.
        bool usable = network.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown
            && network.GetIPProperties().UnicastAddresses.Count > 0;
        return network.NetworkInterfaceType switch
        {
            _ when !usable => Reachability.None,
            NetworkInterfaceType.Loopback => Reachability.None,
            NetworkInterfaceType.Wman or NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 => Reachability.Carrier,
            _ => Reachability.LocalNetwork,
        };
    }
}
