using System.Diagnostics;
using System.Runtime;

namespace Velquin.Benchmarks;

/// <summary>
/// Measures contenders against each other. They take turns within each round and are compared round by round, so whatever else
/// the machine is doing hits them all alike.
/// </summary>
internal static class Race
{
    private const int FewestWarmUpRounds = 4, MostWarmUpRounds = 60;

    // Longer than the pause after which the runtime recompiles what is hot.
    private static readonly TimeSpan WarmUpTurn = TimeSpan.FromMilliseconds(120);
    private static readonly TimeSpan Turn = TimeSpan.FromMilliseconds(15);

    /// <summary>Measures and prints. The first contender is the yardstick.</summary>
    public static Result[] Run(string title, params Contender[] contenders)
    {
        Result[] results = Measure(contenders);
        Print(title, results);
        return results;
    }

    public static Result[] Measure(Contender[] contenders, int rounds = 31)
    {
        int[] repeats = WarmUp(contenders);
        double[][] times = [.. contenders.Select(_ => new double[rounds])];
        double[][] bytes = [.. contenders.Select(_ => new double[rounds])];
        for (int round = 0; round < rounds; round++)
        {
            for (int turn = 0; turn < contenders.Length; turn++)
            {
                int who = (round + turn) % contenders.Length;
                (times[who][round], bytes[who][round]) = TakeTurn(contenders[who].Work, repeats[who]);
            }
        }
        return [.. contenders.Select((contender, who) => new Result(
            contender.Name, Median(times[who]), Median(times[who].Zip(times[0], (own, first) => own / first)), (long)Median(bytes[who])))];
    }

    public static void Print(string title, Result[] results)
    {
        Console.WriteLine(title);
        foreach (Result result in results)
            Console.WriteLine($"  {result.Name,-24}{result.Microseconds,14:N3} µs{result.Ratio,8:0.00} x{result.AllocatedBytes,14:N0} B");
    }

    /// <summary>Prints whether a figure keeps within what we ask of it.</summary>
    public static void PrintBar(string what, double value, double atMost) =>
        Console.WriteLine($"  {(value <= atMost ? "met" : "MISSED")}: {what} {value:0.##}, at most {atMost:0.##}");

    public static double Median(IEnumerable<double> values)
    {
        double[] sorted = [.. values.Order()];
        return (sorted[sorted.Length / 2] + sorted[(sorted.Length - 1) / 2]) / 2;
    }

    /// <summary>Goes on until the runtime has stopped recompiling. Returns how often each contender repeats its work in a turn.</summary>
    private static int[] WarmUp(Contender[] contenders)
    {
        int[] repeats = new int[contenders.Length];
        for (int round = 1; round <= MostWarmUpRounds; round++)
        {
            long compiled = JitInfo.GetCompiledMethodCount();
            for (int who = 0; who < contenders.Length; who++)
                repeats[who] = WarmUp(contenders[who].Work);
            if (round >= FewestWarmUpRounds && JitInfo.GetCompiledMethodCount() == compiled)
                break;
        }
        return repeats;
    }

    private static int WarmUp(Action work)
    {
        int done = 0;
        long start = Stopwatch.GetTimestamp();
        for (; Stopwatch.GetElapsedTime(start) < WarmUpTurn; done++)
            work();
        return Math.Max(1, (int)(done * (Turn / Stopwatch.GetElapsedTime(start))));
    }

    private static (double Microseconds, double Bytes) TakeTurn(Action work, int repeats)
    {
        GC.Collect(0);
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        for (int done = 0; done < repeats; done++)
            work();
        double microseconds = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        return (microseconds / repeats, (double)(GC.GetAllocatedBytesForCurrentThread() - allocated) / repeats);
    }
}
