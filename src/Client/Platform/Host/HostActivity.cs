using Engine.Platform;

/// <summary>Calls into the activity of the Android host app. None raises: off Android nothing is called, and failures are logged.</summary>
public static class HostActivity
{
    private const string PlayerClass = "com.orvalis.engine.Player";

    /// <summary>The activity itself. Raises when there is no host.</summary>
    internal static HostObject Current => App.Host.GetStatic<HostObject>(PlayerClass, "currentActivity")
        ?? throw new HostMissingException(PlayerClass, "currentActivity");

    /// <summary>Whether the host took the call.</summary>
    public static bool Tell(string method, params object?[] arguments) => Try(() => App.Host.Call(Current, method, arguments));

    /// <summary>The host's answer, or <paramref name="otherwise"/> when there is none.</summary>
    public static T Ask<T>(string method, T otherwise, params object?[] arguments)
    {
        T answer = otherwise;
        Try(() => answer = App.Host.Call<T>(Current, method, arguments) ?? otherwise);
        return answer;
    }

    /// <summary>Guards any calls into the host, and answers whether they were made and went through.</summary>
    internal static bool Try(Action calls)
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
            Debug.LogError($"{e.Message}\n{e.StackTrace}");
            return false;
        }
    }
}
