using Velquin.Benchmarks;

/// <summary>The runtime calls this, by its name, before the program of a process whose DOTNET_STARTUP_HOOKS names this assembly.</summary>
internal static class StartupHook
{
    public static void Initialize()
    {
        if (Environment.GetEnvironmentVariable(DungeonProbe.Switch) is not null)
            DungeonProbe.Attach();
        else if (Environment.GetEnvironmentVariable(MemoryProbe.Switch) is not null)
            MemoryProbe.Attach();
        else
            FrameProbe.Attach();
    }
}
