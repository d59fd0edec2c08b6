using Engine;
using Engine.Platform;

/// <summary>
/// Catches worker threads at the entry of the main-thread-only stores: in a development build, unless the setting "checkThreads" says
/// otherwise.
/// </summary>
internal static class MainThreadGuard
{
    public static bool IsOn { get; set; } = SettingsFile.Value("checkThreads", App.IsDevelopmentBuild);

    public static void Check()
    {
        if (IsOn && !MainThread.IsCurrent)
            throw new InvalidOperationException("This may only be used on the main thread; hand the work over through Loom.");
    }
}
