using Velquin.Benchmarks;

/// <summary>The runtime calls this, by its name, before the program of a process whose DOTNET_STARTUP_HOOKS names this assembly.</summary>
internal static class StartupHook
{
    public static void Initialize()
    {
        Action attach = Environment.GetEnvironmentVariable(ProbedProgram.ProbeVariable) switch
        {
            nameof(DungeonProbe) => DungeonProbe.Attach,
            nameof(MemoryProbe) => MemoryProbe.Attach,
            nameof(PaintingProbe) => PaintingProbe.Attach,
            _ => FrameProbe.Attach,
        };
        attach();
    }
}
