/*
 * Feeds recorded input to the real program. Each event line begins with its frame, which FrameOf
 * reads and Until uses to cut the tour to the length of a run. One test compares two runs picture
 * for picture; the other kills the program at moments named by its log and starts it again on the
 * same data folder.
 */
using System.Text.RegularExpressions;

namespace World.Tests;

/// <summary>The real program on the tour that is recorded in world/Play/tours/lobby.txt.</summary>
[Collection(GameProgram.Collection)]
public sealed class TourTests
{
    private const int Frames = 1800;

    private static readonly string[] Tour = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "tours/lobby.txt"));
    /// <summary>
    /// Holds against the usual step of 0.02, so 1800 frames make about 60 seconds of game time.
    /// </summary>
    private static readonly string[] Stepped = ["--step", "0.0333"];

    /// <summary>Heroes, backpack, chat, notices, settings and account each have their red close button at another place.</summary>
    private static readonly (int Frame, int X, int Y)[] CloseButtons =
        [(625, 1256, 59), (745, 1127, 121), (895, 1047, 81), (985, 1137, 121), (1135, 967, 96), (1285, 946, 221)];

    [Fact]
    public async Task The_tour_logs_no_error_and_repeats_picture_for_picture()
    {
        // A few frames after a step things still move, so an answer that came one frame later would show.
        IEnumerable<int> afterSteps = Tour.Select(FrameOf).OfType<int>().Select(frame => frame + 4);
        // These frames become dictionary keys in GameProgram.Run, so none may occur twice: a tour
        // step at frame 621 would collide with the button pictured at 625 and throw.
        int[] pictures = [.. afterSteps, .. CloseButtons.Select(seen => seen.Frame), Frames];
        using GameProgram one = new(), other = new();

        // Both programs run at the same time, each on a data folder of its own.
        GameRun[] runs = await Task.WhenAll(((GameProgram[])[one, other]).Select(program =>
            Task.Run(() => program.Run(Frames, Until(Frames), pictures, Stepped).Expect())));

        var (first, second) = (runs[0].Pictures, runs[1].Pictures);
        Assert.DoesNotContain(pictures, frame => !first[frame].GetPixelSpan().SequenceEqual(second[frame].GetPixelSpan()));
        Assert.All(CloseButtons, seen => Assert.True(first[seen.Frame].GetPixel(seen.X, seen.Y) is { Red: > 170, Blue: < 110 }));
        Assert.Equal(2, one.Players.Length);
    }

    [Fact]
    public void A_program_that_is_killed_loses_nothing_and_the_next_start_goes_on_from_there()
    {
        const int InLobby = 470, HeroRaised = 530;
        using var program = new GameProgram();

        // The kills follow each other on one data folder, so each start has to cope with what the
        // last kill left behind.
        foreach (string moment in (string[])["[OK]PBDatas/", "End Download", "SendMsg:(LoginReq)"])
            program.Kill(moment, Until(InLobby), Stepped);
        string killed = program.Kill("CurrLevel:", Until(HeroRaised), Stepped);
        string next = program.Run(HeroRaised, Until(HeroRaised), options: Stepped).Expect().Log;

        // LevelReached takes the first level in a log. If the killed run logged level 5, the next
        // must log 6; had the raise been lost, it would log 5 again.
        Assert.Equal(LevelReached(killed) + 1, LevelReached(next));
        Assert.Single(program.Players);

        static int LevelReached(string log) => int.Parse(Regex.Match(log, @"CurrLevel:(\d+)").Groups[1].Value);
    }

    /// <summary>
    /// A line that does not begin with a number gives null, which OfType drops and which is never
    /// at or below a frame in Until.
    /// </summary>
    private static int? FrameOf(string line) => int.TryParse(line.Split(' ')[0], out int frame) ? frame : null;

    private static string Until(int frame) => string.Join('\n', Tour.Where(line => FrameOf(line) <= frame));
}
