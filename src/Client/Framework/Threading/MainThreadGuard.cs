using Engine;

/// <summary>Catches worker threads at the entry of the main-thread-only stores, where the setting "checkThreads" asks for it.</summary>
internal static class MainThreadGuard
{
    public static bool IsOn { get; set; } = SettingsFile.Value("checkThreads", false);

    public static void Check()
    {
        if (IsOn && !MainThread.IsCurrent)
            throw new InvalidOperationException("This may only be used on the main thread; hand the work over through Loom.");
    }
}
