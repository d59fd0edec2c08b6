using Engine.Platform;

/// <summary>Calls into the activity of the Android host app. None raises: off Android nothing is called, and failures are logged.</summary>
public static class HostActivity
{
    private const string PlayerClass = "com.orvalis.engine.Player";

    // The device's own services. Their failures are logged as exceptions, those of all other calls as errors.
    private static readonly HashSet<string> DeviceServices =
    [
        "isAppInstalled", "copyTextToClipboard", "getTextFromClipboard",
        "isNotificationEnabled", "setNotification", "requestPermission", "getPushDeviceToken",
    ];

    /// <summary>The activity itself. Raises when there is no host.</summary>
    internal static HostObject Current => App.Host.GetStatic<HostObject>(PlayerClass, "currentActivity")
        ?? throw new HostMissingException(PlayerClass, "currentActivity");

    /// <summary>Whether the host took the call.</summary>
    public static bool Tell(string method, params object?[] arguments) =>
        Try(() => App.Host.Call(Current, method, arguments), DeviceServices.Contains(method));

    /// <summary>The host's answer, or <paramref name="otherwise"/> when there is none.</summary>
    public static T Ask<T>(string method, T otherwise, params object?[] arguments)
    {
        T answer = otherwise;
        Try(() => answer = App.Host.Call<T>(Current, method, arguments) ?? otherwise, DeviceServices.Contains(method));
        return answer;
    }

    /// <summary>Guards any calls into the host, and answers whether they were made and went through.</summary>
    internal static bool Try(Action calls, bool isLoggedAsException = false)
    {
        if (!Utils.IsAndroid())
            return false;

        try
        {
            calls();
            return true;
        }
        catch (Exception e)
        {
            if (isLoggedAsException)
                Debug.LogException(e);
            else
                Debug.LogError($"{e.Message}\n{e.StackTrace}");
            return false;
        }
    }
}
