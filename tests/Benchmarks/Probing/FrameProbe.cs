using System.Diagnostics;
using System.Text.Json;
using Engine;
using Engine.Time;

namespace Velquin.Benchmarks;

/// <summary>Rides in the real program, notes what each frame has cost, and prints that as JSON at the end.</summary>
internal static class FrameProbe
{
    private static readonly List<FrameCost> Frames = new(10_000);
    private static readonly DateTime Launched = Process.GetCurrentProcess().StartTime.ToUniversalTime();

    private static double _microseconds;
    private static long _allocated;

    public static void Attach()
    {
        GameLoop.Join(FramePhase.Present, Note);
        GameLoop.Ended += () => Console.WriteLine(JsonSerializer.Serialize(Frames));
    }

    private static void Note()
    {
        double microseconds = ThreadClock.Microseconds;
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        string window = UIManager.Instance == null ? "" : Path.GetFileName(UIManager.GetCurrentShowPanel()) ?? "";

        // Asking for it allocates kilobytes, which in every frame would bring about collections that the game alone does not have.
        double megabytes = Frames is [.., var last] && last.Window == window ? last.Megabytes : Environment.WorkingSet / (double)(1 << 20);
        Frames.Add(new FrameCost(
            GameClock.Frame, window, (microseconds - _microseconds) / 1000, allocated - _allocated,
            (DateTime.UtcNow - Launched).TotalMilliseconds, megabytes, BattleWatch.Look()));
        _allocated = GC.GetAllocatedBytesForCurrentThread();
        _microseconds = ThreadClock.Microseconds;
    }
}
