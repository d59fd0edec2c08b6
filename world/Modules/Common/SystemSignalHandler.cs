using Engine.Platform;

/// <summary>The session controller calls this class by name.</summary>
public static class SystemSignalHandler
{
    /// <summary>A paused program may be ended without being woken again.</summary>
    public static void OnApplicationPause(bool paused)
    {
        if (paused)
            Preferences.Save();
    }
}
