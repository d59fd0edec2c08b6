namespace Velquin.Benchmarks;

/// <summary>
/// The first battle of a first start in the real program, six against six, so that every skill is used for the first time.
/// The runs are stepped at 60 frames a second and offscreen.
/// </summary>
internal sealed class BattleSubject : ISubject
{
    private const int Rounds = 5;
    private const double FrameMilliseconds = 1000 / 60.0;
    private const string Step = "0.016667";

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

        Console.WriteLine("First uses, of which this battle is full:");
        Race.PrintBar("frames that load anything", runs.Max(run => InBattle(run).Count(frame => frame.Battle.HasLoaded)), 0);
        Race.PrintBar("slowest frame of all, ms", Median(run => Slowest(run, 1)), FrameMilliseconds);

        DescribeAllocations("the highest speed", InBattle(runs[0]));
        DescribeAllocations("normal speed", InBattle(Play(Sparring, frames: 5400)));

        double Median(Func<FrameCost[], double> figure) => Race.Median(runs.Select(figure));
    }

    private static void DescribeAllocations(string speed, FrameCost[] battle)
    {
        FrameCost[] quiet = [.. battle.Where(frame => !frame.Battle.IsEventful)];
        FrameCost[] shared = [.. quiet.Where(frame => frame.Battle.HasOtherWork)];
        Console.WriteLine($"At {speed}, {quiet.Length} of {battle.Length} frames place, begin and end no event. In {shared.Length} of " +
            $"them a heartbeat, a logged cue or the end of a popup allocates, {shared.Sum(frame => frame.Allocated):N0} bytes in all.");
        Race.PrintBar("others that allocate", quiet.Except(shared).Count(frame => frame.Allocated > 0), 0);
    }

    private static FrameCost[] Play(string input, int frames)
    {
        string file = Path.GetTempFileName();
        try
        {
            File.WriteAllText(file, input);
            return ProbedProgram.Frames(ProbedProgram.Published, file, frames, Step);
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
