/*
 * Launches the built game on recorded input, several times over, and reports medians of what its
 * frames cost. Tour plays the lobby recording and DescribeStage the stage recording; both get one
 * FrameCost per frame from ProbedProgram, and the small helpers at the end draw single figures
 * from such an array. With the one argument "slots", Run also publishes a second build and plays
 * the two in turns, so that the limits apply to pairs of neighbouring runs.
 */
namespace Velquin.Benchmarks;

/// <summary>
/// The real program on its recorded tour, each time a first start: what starting, opening windows and resting cost, and what slots
/// add to that. The runs are stepped and offscreen, so neither the logo's pause nor, but for <see cref="WindowOpenings"/>, the painting
/// of pixels counts.
/// </summary>
internal sealed class LobbySubject : ISubject
{
    private const int Rounds = 5;
    private const string LoginPage = "UILoginMainPage", Lobby = "UILobbyMain";

    // Of the tour of the stage: the still login page, a minute of the endless fight, and the same under a window.
    private static readonly Range AtRest = 280..325, Fighting = 480..2280, Covered = 2400..2500;

    public string Word => "lobby";

    public string Description => "[slots] start, windows and the endless fight of the real game; with 'slots' also against a build without";

    public void Run(string[] arguments)
    {
        // Needed in both modes, so that the tours do not measure an outdated build.
        ProbedProgram.Publish();
        if (arguments is not ["slots"])
        {
            Describe([.. Enumerable.Range(0, Rounds).Select(_ => Tour(ProbedProgram.Published))]);
            return;
        }

        ProbedProgram.Publish("-p:NoSlots=true");
        // Each call plays ten tours, five per build. The "publish" folder holds the precompiled
        // programs, "bin" those compiled while they run.
        Pair[] precompiled = TakeTurns("publish"), compiledOnUse = TakeTurns("bin");
        // Reuses the tours with slots from the pairs instead of playing them again.
        Describe([.. precompiled.Select(pair => pair.Woven)]);
        Console.WriteLine("With slots against without, in processor time of the main thread");
        // The ratio is taken within each pair and the median over those ratios, so one disturbed
        // pair does not decide the result.
        Race.PrintBar("tour of the lobby, times", Median(precompiled, pair => InLobby(pair.Woven) / InLobby(pair.Plain)), 1.25);
        Race.PrintBar("start, not precompiled, times", Median(compiledOnUse, pair => ToLogin(pair.Woven) / ToLogin(pair.Plain)), 1.3);
        Race.PrintBar("start, precompiled, ms added", Median(precompiled, pair => ToLogin(pair.Woven) - ToLogin(pair.Plain)), 50);
        Race.PrintBar("MB added at the login page", Median(precompiled, pair => MemoryAtLogin(pair.Woven) - MemoryAtLogin(pair.Plain)), 10);
    }

    /// <summary>
    /// The windows are taken from the first tour, and First throws if another tour lacks one of
    /// them. The tours must therefore all show the same windows.
    /// </summary>
    private static void Describe(FrameCost[][] tours)
    {
        Console.WriteLine($"{"First seen",-24}{"real ms",10}{"main thread",14}{"MB",8}{"longest frame near it",24}");
        foreach (string window in tours[0].Select(frame => frame.Window).Distinct())
        {
            Console.WriteLine($"  {(window == "" ? "first frame" : window),-22}" +
                $"{Median(tours, tour => First(tour, window).SinceLaunch),10:N0}{Median(tours, tour => Until(tour, window)),11:N0} ms" +
                $"{Median(tours, tour => First(tour, window).Megabytes),8:N0}{Median(tours, tour => Hitch(tour, window)),21:N1} ms");
        }
        DescribeStage();
        WindowOpenings.Describe();
    }

    private static void DescribeStage()
    {
        string input = Path.Combine(Dotnet.Root, "world/Play/tours/stage.txt");
        FrameCost[][] runs = [.. Enumerable.Range(0, Rounds).Select(_ => Stage())];

        Console.WriteLine($"The login page at rest: {Median(runs, run => Cost(run[AtRest])):N3} ms a frame");
        // An average here, so that a single allocating frame at rest shows; the busy stretches
        // below use the median, which passes over occasional ones.
        Race.PrintBar("bytes a frame", Median(runs, run => run[AtRest].Average(frame => frame.Allocated)), 0);
        foreach ((string name, Range frames) in ((string, Range)[])[("The endless fight", Fighting), ("The lobby under a window", Covered)])
        {
            Console.WriteLine($"{name}: {Median(runs, run => Cost(run[frames])):N3} ms in the median frame, " +
                $"{Median(runs, run => run[frames].Max(frame => frame.Milliseconds)):N1} ms in the longest");
            // Each stretch is set against the rest of its own run, which takes out differences in
            // speed between runs.
            Race.PrintBar("times the login page", Median(runs, run => Cost(run[frames]) / Cost(run[AtRest])), 6);
            Race.PrintBar("bytes in the median frame", Median(runs, run => Median(run[frames], frame => frame.Allocated)), 0);
        }

        FrameCost[] Stage() => ProbedProgram.Frames(ProbedProgram.Published, input, Covered.End.Value, "0.0333");

        static double Cost(FrameCost[] frames) => Median(frames, frame => frame.Milliseconds);
    }

    /// <summary>
    /// Plays the build without slots and then the one with them in each round, so that a machine
    /// growing slower or warmer touches both alike. The order of the arguments must match that of
    /// Pair.
    /// </summary>
    private static Pair[] TakeTurns(string kind) =>
        [.. Enumerable.Range(0, Rounds).Select(_ => new Pair(Tour($"{kind}/Play/release-noslots"), Tour($"{kind}/Play/release")))];

    private static FrameCost[] Tour(string build) =>
        ProbedProgram.Frames(build, Path.Combine(Dotnet.Root, "world/Play/tours/lobby.txt"), frames: 1800, step: "0.0333");

    private static double Median<T>(T[] runs, Func<T, double> figure) => Race.Median(runs.Select(figure));

    private static FrameCost First(FrameCost[] tour, string window) => tour.First(frame => frame.Window == window);

    /// <summary>
    /// Uses the frame's Number as a count from the start: for a window first seen in frame 300, the
    /// first 300 entries are summed.
    /// </summary>
    private static double Until(FrameCost[] tour, string window) => tour.Take(First(tour, window).Number).Sum(frame => frame.Milliseconds);

    /// <summary>
    /// Looks at sixteen entries around the first sight: for frame 300, positions 292 to 307. For a
    /// number below 8 the Skip is negative and skips nothing, so the first sixteen entries count.
    /// </summary>
    private static double Hitch(FrameCost[] tour, string window) =>
        tour.Skip(First(tour, window).Number - 8).Take(16).Max(frame => frame.Milliseconds);

    private static double ToLogin(FrameCost[] tour) => Until(tour, LoginPage);

    /// <summary>
    /// Sums from the first frame of the lobby to the end of the tour, including the windows opened
    /// over it later.
    /// </summary>
    private static double InLobby(FrameCost[] tour) => tour.SkipWhile(frame => frame.Window != Lobby).Sum(frame => frame.Milliseconds);

    private static double MemoryAtLogin(FrameCost[] tour) => First(tour, LoginPage).Megabytes;

    private sealed record Pair(FrameCost[] Plain, FrameCost[] Woven);
}
