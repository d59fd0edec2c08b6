using System.Collections;
using Engine.Platform;
using Engine.Routines;

/// <summary>The ways of opening and watching a link that the channels share.</summary>
internal static class LinkRules
{
    private const int LooksPerTry = 26;

    private static readonly Wait BetweenLooks = Wait.RealSeconds(0.2f);

    /// <summary>Whether the device is on another network than the known one, which this updates. Losing the network is no change.</summary>
    public static bool NetworkChanged(ref Reachability known)
    {
        Reachability now = App.Reachability;
        if (now == Reachability.None || now == known)
            return false;
        known = now;
        return true;
    }

    /// <summary>Connects up to that many times and gives each try about five seconds, for as long as the channel stays open.</summary>
    public static IEnumerator TryToConnect(int retryTimes, Func<bool> isOpen, Action connect, Func<bool> isConnected, Action disconnect)
    {
        while (retryTimes-- > 0)
        {
            connect();
            for (int look = 0; look < LooksPerTry; look++)
            {
                yield return BetweenLooks;
                if (!isOpen() || isConnected())
                    yield break;
            }
            disconnect();
            Debug.LogError(TcpCommunicationChannel.LogPrefix, "Connect Failed, retryTimes=", retryTimes);
        }
    }
}
