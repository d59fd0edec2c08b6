using System.Collections;
using System.Net;
using System.Net.Sockets;
using Engine;
using Engine.Routines;

/// <summary>Turns host names into addresses without holding up a frame. The callbacks run once, on the main thread.</summary>
public static class DnsResolver
{
    private const string LogPrefix = "DnsResolver:";
    private const float PollStep = 0.05f;
    private const float AliasTimeout = 5;

    private static readonly Wait NextPoll = Wait.RealSeconds(PollStep);

    static DnsResolver() => GameLoop.Resetting += () => LookUp = Dns.GetHostAddressesAsync;

    /// <summary>The system's resolver, unless a test has put its own here.</summary>
    internal static Func<string, Task<IPAddress[]>> LookUp { get; set; } = Dns.GetHostAddressesAsync;

    /// <summary>Reports the name's first IPv4 address, or else its first; null and false when it has none or time runs out.</summary>
    public static IEnumerator StartResolveHostInRoutine(string hostName, Action<string?, bool>? onResultCallback, float timeOut)
    {
        var result = new TaskCompletionSource<string?>();
        _ = Resolve(hostName, result);
        for (float waited = 0; !result.Task.IsCompleted && waited <= timeOut; waited += PollStep)
            yield return NextPoll;

        if (result.TrySetResult(null))
            Debug.Log(LogPrefix, "Timeout!");
        onResultCallback?.Invoke(result.Task.Result, result.Task.Result != null);
    }

    /// <summary>Tries the aliases d000.NAME to d009.NAME all at once, and reports the last that answered, or the empty text.</summary>
    /// <param name="timeOut">Has no effect: each alias gets 5 s.</param>
    public static IEnumerator TryExtraDnsHost(string hostName, Action<string?, bool> onResultCallback, float timeOut) =>
        ResolveAliases(hostName, 10, (addresses, succeeded) => onResultCallback(succeeded ? addresses[^1] : "", succeeded));

    /// <summary>Tries the aliases d000.NAME to d019.NAME all at once, and reports the address of each that answered.</summary>
    /// <param name="timeOut">Has no effect: each alias gets 5 s.</param>
    public static IEnumerator ResolveNameToMultipleHost(string hostName, Action<List<string>, bool> onResultCallback, float timeOut) =>
        ResolveAliases(hostName, 20, onResultCallback);

    private static IEnumerator ResolveAliases(string hostName, int count, Action<List<string>, bool> onResult)
    {
        List<string> addresses = [];
        List<RoutineHandle?> lookUps = [];
        for (int i = 0; i < count; i++)
            lookUps.Add(RoutineProxy.StartWithoutStop(StartResolveHostInRoutine($"d{i:000}.{hostName}", Collect, AliasTimeout)));
        foreach (RoutineHandle? lookUp in lookUps)
            yield return lookUp;
        onResult(addresses, addresses.Count > 0);

        void Collect(string? address, bool succeeded)
        {
            if (succeeded)
                addresses.Add(address!);
        }
    }

    private static async Task Resolve(string hostName, TaskCompletionSource<string?> result)
    {
        using IDisposable work = MainThread.Working($"looking up {hostName}");
        try
        {
            IPAddress[] addresses = await LookUp(hostName).ConfigureAwait(false);
            await MainThread.BetweenFrames().ConfigureAwait(false);
            foreach (IPAddress address in addresses)
                Debug.Log(LogPrefix, "ResolvedIp:", hostName, "->", address);
            IPAddress? preferred = Array.Find(addresses, address => address.AddressFamily == AddressFamily.InterNetwork);
            result.TrySetResult((preferred ?? addresses.FirstOrDefault())?.ToString());
        }
        catch (Exception error)
        {
            Debug.Log(LogPrefix, "Exception:", error.Message);
            result.TrySetResult(null);
        }
    }
}
