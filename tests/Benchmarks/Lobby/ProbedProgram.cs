using System.Text.Json;

namespace Velquin.Benchmarks;

/// <summary>The real program with the <see cref="FrameProbe"/> in it: a first start, stepped and offscreen.</summary>
internal static class ProbedProgram
{
    public static void Publish(params string[] options) =>
        Dotnet.Run(["publish", Path.Combine(Dotnet.Root, "world/Play"), "-c", "Release", "-v", "quiet", .. options]);

    /// <param name="build">Its folder below "artifacts".</param>
    public static FrameCost[] Run(string build, string inputFile, int frames, string step) =>
        Run<FrameCost>(build, inputFile, frames, step);

    /// <summary>The same for a probe that prints other notes.</summary>
    public static T[] Run<T>(string build, string inputFile, int frames, string step)
    {
        DirectoryInfo data = Directory.CreateTempSubdirectory("velquin-tour");
        try
        {
            Environment.SetEnvironmentVariable("DOTNET_STARTUP_HOOKS", Dotnet.ThisProgram);
            return JsonSerializer.Deserialize<T[]>(Dotnet.Run(
                Path.Combine(Dotnet.Root, "artifacts", build, "Velquin.dll"), "--offscreen", "--frames", $"{frames}", "--step", step,
                "--seed", "1", "--data", data.FullName, "--input", inputFile))!;
        }
        finally
        {
            Environment.SetEnvironmentVariable("DOTNET_STARTUP_HOOKS", null);
            data.Delete(recursive: true);
        }
    }
}
