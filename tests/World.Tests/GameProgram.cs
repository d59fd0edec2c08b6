using System.Diagnostics;
using System.Text;
using SkiaSharp;

namespace World.Tests;

/// <summary>
/// Runs the real program, offscreen, stepped and seeded, with a data folder of its own. The folder stays from one run to the next,
/// so the first is a first start and the second a return.
/// </summary>
public sealed class GameProgram : IDisposable
{
    /// <summary>For tests that only run the program: they need no turn, since they touch nothing static, and run beside the others.</summary>
    public const string Collection = "The program";

    // Only for a program that hangs: on a small, busy machine a tour takes some minutes.
    private static readonly TimeSpan LongestRun = TimeSpan.FromMinutes(15);

    // No recording is as long, so the moment has not come by then.
    private const int MostFramesToMoment = 10_000;

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("velquin-run-");

    public string DataFolder => Path.Combine(_folder.FullName, "data");

    /// <summary>The files of the players in the program's own world.</summary>
    public string[] Players => Directory.GetFiles(Path.Combine(DataFolder, "World"), "*.player", SearchOption.AllDirectories);

    /// <param name="input">Recorded input, one event a line.</param>
    /// <param name="pictures">The frames to be pictured.</param>
    /// <param name="options">Further options; they hold against the usual ones.</param>
    public GameRun Run(int frames, string input = "", int[]? pictures = null, params string[] options) =>
        Run(frames, input, pictures, options, killAt: null);

    /// <summary>Kills the program once its log holds that text, and answers the log. Fails if an error came first.</summary>
    public string Kill(string moment, string input, params string[] options)
    {
        string log = Run(MostFramesToMoment, input, null, options, moment).Log;
        Assert.True(log.Contains(moment) && !log.Contains("[Error]"), log);
        return log;
    }

    public void Dispose() => _folder.Delete(recursive: true);

    private GameRun Run(int frames, string input, int[]? pictures, string[] options, string? killAt)
    {
        string files = _folder.CreateSubdirectory(Path.GetRandomFileName()).FullName, inputFile = Path.Combine(files, "input.txt");
        File.WriteAllText(inputFile, input);
        Dictionary<int, string> pictureFiles = (pictures ?? []).ToDictionary(frame => frame, frame => Path.Combine(files, $"{frame}.png"));

        (int exitCode, string log) = Execute(
        [
            "--offscreen", "--step", "0.02", "--seed", "1", "--log", "info", "--data", DataFolder, "--input", inputFile,
            "--frames", $"{frames}", .. pictureFiles.SelectMany(picture => new[] { "--picture", $"{picture.Key}", picture.Value }),
            .. options,
        ], killAt);
        var written = pictureFiles.Where(picture => File.Exists(picture.Value));
        return new GameRun(exitCode, log, written.ToDictionary(picture => picture.Key, picture => SKBitmap.Decode(picture.Value)));
    }

    private static (int ExitCode, string Log) Execute(string[] arguments, string? killAt)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Velquin.dll"), .. arguments])
        {
            RedirectStandardError = true,

            // A first start takes the system's language, and pictures must be the same on every machine.
            Environment = { ["LC_ALL"] = "zh_CN.UTF-8" },
        };
        using Process process = Process.Start(start)!;
        Task<string> log = Task.Run(() => ReadLog(process, killAt));
        if (!process.WaitForExit(LongestRun))
        {
            process.Kill(entireProcessTree: true);
            Assert.Fail($"The program had not ended after {LongestRun}:\n{log.Result}");
        }
        return (process.ExitCode, log.Result);
    }

    private static async Task<string> ReadLog(Process process, string? killAt)
    {
        var log = new StringBuilder();
        while (await process.StandardError.ReadLineAsync() is { } line)
        {
            if (killAt != null && line.Contains(killAt))
                process.Kill();
            log.AppendLine(line);
        }
        return log.ToString();
    }
}
