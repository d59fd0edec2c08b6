/*
 * Publishes the probed program, plays it three times and prints the median of each figure beside
 * its bar. Apart from the login time and the bytes, figures are multiples of the login page's
 * frame time. Each play is a run of its own that returns one DungeonCosts from DungeonProbe.
 */
namespace Velquin.Benchmarks;

/// <summary>What a large dungeon map costs the real program's main thread, against its login page at rest in the same run.</summary>
internal sealed class DungeonSubject : ISubject
{
    private const int Rounds = 3;

    public string Word => "dungeon";

    public string Description => "standing, walking and the dearest taps on a map of 40 x 40 cells, against the login page at rest";

    public void Run(string[] arguments)
    {
        // Must come first, as Play starts what has been published.
        ProbedProgram.Publish();
        DungeonCosts[] runs = [.. Enumerable.Range(0, Rounds).Select(_ => Play())];
        double Median(Func<DungeonCosts, double> figure) => Race.Median(runs.Select(figure));

        Console.WriteLine($"The login page at rest: {Median(run => run.Login):N0} µs a frame");
        // The ratio is formed within each run before the median is taken, so a run that was slow
        // throughout does not distort it.
        Race.PrintBar("standing, times", Median(run => run.Standing / run.Login), 4);
        Race.PrintBar("standing, bytes a frame", Median(run => run.StandingBytes), 0);
        Race.PrintBar("walking into the fog, times", Median(run => run.Walking / run.Login), 15);
        Race.PrintBar("tap with the longest path, times", Median(run => run.LongestTap / run.Login), 60);
        Race.PrintBar("tap that leads nowhere, times", Median(run => run.UnreachableTap / run.Login), 60);
    }

    private static DungeonCosts Play() =>
        ProbedProgram.Run<DungeonCosts>(nameof(DungeonProbe), ProbedProgram.Published, "--frames", "5000", "--step", "0.0333");
}
