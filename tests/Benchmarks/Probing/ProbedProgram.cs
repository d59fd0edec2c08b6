using System.Text.Json;

namespace Velquin.Benchmarks;

/// <summary>The real program with a probe in it: a first start, stepped and offscreen.</summary>
internal static class ProbedProgram
{
    /// <summary>The folder of the precompiled build, below "artifacts".</summary>
    public const string Published = "publish/Play/release";

    /// <summary>The environment variable that names the probe's class.</summary>
    public const string ProbeVariable = "VELQUIN_PROBE";

    private const string HooksVariable = "DOTNET_STARTUP_HOOKS";

    /// <summary>How many threads of its own the software driver paints with.</summary>
    private const string PaintersVariable = "LP_NUM_THREADS";

    public static void Publish(params string[] options) =>
        Dotnet.Run(["publish", Path.Combine(Dotnet.Root, "world/Play"), "-c", "Release", "-v", "quiet", .. options]);

    /// <param name="build">Its folder below "artifacts".</param>
    public static FrameCost[] Frames(string build, string inputFile, int frames, string step) =>
        Run<FrameCost[]>(nameof(FrameProbe), build, "--input", inputFile, "--frames", $"{frames}", "--step", step);

    /// <summary>Frames of the precompiled build with all their pixels, which the main thread paints, so that its time includes them.</summary>
    public static FrameCost[] PaintedFrames(string inputFile, int frames)
    {
        Environment.SetEnvironmentVariable(PaintersVariable, "0");
        try
        {
            return Run<FrameCost[]>(
                nameof(PaintingProbe), Published, "--input", inputFile, "--frames", $"{frames}", "--step", "0.0333", "--size", "1334x750");
        }
        finally
        {
            Environment.SetEnvironmentVariable(PaintersVariable, null);
        }
    }

    /// <summary>Answers the JSON that the probe has printed.</summary>
    public static T Run<T>(string probe, string build, params string[] options)
    {
        DirectoryInfo data = Directory.CreateTempSubdirectory("velquin-probe");
        try
        {
            Environment.SetEnvironmentVariable(HooksVariable, Dotnet.ThisProgram);
            Environment.SetEnvironmentVariable(ProbeVariable, probe);
            string program = Path.Combine(Dotnet.Root, "artifacts", build, "Velquin.dll");
            return JsonSerializer.Deserialize<T>(Dotnet.Run([program, "--offscreen", "--seed", "1", "--data", data.FullName, .. options]))!;
        }
        finally
        {
            Environment.SetEnvironmentVariable(HooksVariable, null);
            data.Delete(recursive: true);
        }
    }
}
