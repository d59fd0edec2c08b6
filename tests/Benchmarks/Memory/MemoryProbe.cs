using System.Diagnostics;
using System.Text.Json;
using Engine;
using Engine.Graphics;
using Engine.Time;

namespace Velquin.Benchmarks;

/// <summary>Rides in the real program, notes three times a second what it holds, and prints that as JSON at the end.</summary>
internal static class MemoryProbe
{
    private const int FramesBetweenSamples = 10;
    private const double Megabyte = 1 << 20;
    private const string LinuxTotals = "/proc/self/smaps_rollup";

    private static readonly List<MemorySample> Samples = [];

    public static void Attach()
    {
        GameLoop.Join(FramePhase.Present, Note);
        GameLoop.Ended += () => Console.WriteLine(JsonSerializer.Serialize(Samples));
    }

    private static void Note()
    {
        // Painting takes memory too, so the frame before each sample gets its pixels.
        Picture.PaintsOnDemand = (GameClock.Frame + 1) % FramesBetweenSamples != 0;
        if (GameClock.Frame % FramesBetweenSamples != 0)
            return;

        string window = UIManager.Instance == null ? "" : Path.GetFileName(UIManager.GetCurrentShowPanel()) ?? "";
        long managed = Math.Max(GC.GetGCMemoryInfo().TotalCommittedBytes, GC.GetTotalMemory(forceFullCollection: false));
        Samples.Add(new MemorySample(window, PrivateBytes() / Megabyte, managed / Megabyte, Texture.GraphicsBytes / Megabyte));
    }

    // On Linux the process's own figure counts address space that was never touched.
    private static long PrivateBytes()
    {
        if (!File.Exists(LinuxTotals))
            return Process.GetCurrentProcess().PrivateMemorySize64;

        string line = File.ReadLines(LinuxTotals).First(line => line.StartsWith("Private_Dirty:", StringComparison.Ordinal));
        return long.Parse(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[1]) * 1024;
    }
}
