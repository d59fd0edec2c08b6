using System.Diagnostics;

namespace Velquin.Benchmarks;

/// <summary>Runs other processes, for what can only be measured from outside or from a fresh start.</summary>
internal static class Dotnet
{
    /// <summary>The folder of the repository.</summary>
    public static string Root { get; } = (string)AppContext.GetData("RepositoryRoot")!;

    public static string ThisProgram => typeof(Dotnet).Assembly.Location;

    /// <summary>Runs <c>dotnet</c> with these arguments and returns what it printed.</summary>
    public static string Run(params string[] arguments)
    {
        using Process process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? output : throw new InvalidOperationException($"dotnet {string.Join(' ', arguments)}:\n{output}");
    }

    public static double SecondsToRun(params string[] arguments)
    {
        long start = Stopwatch.GetTimestamp();
        Run(arguments);
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
