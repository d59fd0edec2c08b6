namespace Velquin.Benchmarks;

/// <summary>
/// The first battle of a first start in the real program, six against six, so that every skill is used for the first time.
/// The runs are stepped at 60 frames a second and offscreen.
/// </summary>
internal sealed class BattleSubject : ISubject
{
    private const int Rounds = 5;
    private const string Build = "publish/Play/release", Step = "0.016667";

    private const string Sparring = """
        300 click 772 216
        660 click 800 54
        960 key Y
        1000 click 772 303

        """;

    private const string HighestSpeed = """
        1060 click 1160 38
        1064 click 1160 38
        1068 click 1160 38
        1072 click 1160 38
        """;

    private static readonly Range LoginAtRest = 560..650;

    public string Word => "battle";

    public string Description => "frames of a battle of six against six, against the login page at rest";

    public void Run(string[] arguments)
    {
        ProbedProgram.Publish();
        FrameCost[][] runs = [.. Enumerable.Range(0, Rounds).Select(_ => Play(Sparring + HighestSpeed, frames: 1900))];
        double rest = Median(run => Race.Median(run[LoginAtRest].Select(frame => frame.Milliseconds)));
        Console.WriteLine($"The login page at rest: {rest:N3} ms a frame. At the highest speed, {InBattle(runs[0]).Length} frames:");
        Race.PrintBar("median frame, times", Median(run => Slowest(run, 0.5)) / rest, 10);
        Race.PrintBar("slowest in a hundred, times", Median(run => Slowest(run, 0.99)) / rest, 60);
        Race.PrintBar("slowest of all, ms", Median(run => Slowest(run, 1)), 1000 / 60.0);

        FrameCost[] battle = InBattle(Play(Sparring, frames: 5400)), quiet = [.. battle.Where(frame => !frame.Battle.IsEventful)];
        Console.WriteLine($"At normal speed, {battle.Length} frames, of which {quiet.Length} place, begin and end no event:");
        Race.PrintBar("bytes in the median of those", Race.Median(quiet.Select(frame => (double)frame.Allocated)), 0);
        Race.PrintBar("per cent of them that allocate", 100.0 * quiet.Count(frame => frame.Allocated > 0) / quiet.Length, 0);

        double Median(Func<FrameCost[], double> figure) => Race.Median(runs.Select(figure));
    }

    private static FrameCost[] Play(string input, int frames)
    {
        string file = Path.GetTempFileName();
        try
        {
            File.WriteAllText(file, input);
            return ProbedProgram.Run(Build, file, frames, Step);
        }
        finally
        {
            File.Delete(file);
        }
    }

    private static FrameCost[] InBattle(FrameCost[] run) => [.. run.Where(frame => frame.Battle.IsPlaying)];

    /// <summary>The time that this share of the battle's frames stays within.</summary>
    private static double Slowest(FrameCost[] run, double share)
    {
        double[] times = [.. InBattle(run).Select(frame => frame.Milliseconds).Order()];
        return times[(int)(share * (times.Length - 1))];
    }
}
