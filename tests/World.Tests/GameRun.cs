using SkiaSharp;

namespace World.Tests;

/// <summary>What one run of the <see cref="GameProgram"/> left behind. Pictures are found by frame; their row 0 is the top row.</summary>
public sealed record GameRun(int ExitCode, string Log, IReadOnlyDictionary<int, SKBitmap> Pictures)
{
    /// <summary>Fails, showing the log, unless the program ended with that code.</summary>
    public GameRun Expect(int exitCode = 0)
    {
        Assert.True(ExitCode == exitCode, $"The program ended with {ExitCode} instead of {exitCode}:\n{Log}");
        return this;
    }
}
