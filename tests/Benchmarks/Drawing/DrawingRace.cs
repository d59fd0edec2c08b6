using System.Diagnostics;
using Engine.Graphics;

namespace Velquin.Benchmarks;

/// <summary>
/// Races libraries that draw, with an OpenGL driver (Mesa's) that only checks its calls; see <see cref="Uploads"/>. Each library owns
/// window and context, so each runs in a process of its own and draws frames in its turn.
/// </summary>
internal static class DrawingRace
{
    /// <summary>Follows the subject's word in the command line of such a process; the library's name follows this.</summary>
    public const string Serve = "--serve";

    private const int Rounds = 31, FramesATurn = 100;

    /// <summary>Measures and prints. The first library is the yardstick, and the draw calls are its own.</summary>
    public static (Result[] Results, int DrawCalls) Run(string title, IEnumerable<string> libraries, string word, params string[] more)
    {
        Drawer[] drawers = [.. libraries.Select(library => new Drawer(library, [word, Serve, library, .. more]))];
        try
        {
            double[][] rounds = [.. Enumerable.Range(0, Rounds).Select(_ => Array.ConvertAll(drawers, drawer => drawer.Draw()))];
            Result[] results = [.. drawers.Select((drawer, who) => new Result(
                drawer.Library,
                Race.Median(rounds.Select(times => times[who])),
                Race.Median(rounds.Select(times => times[who] / times[0])),
                drawer.AllocatedBytes))];
            Race.Print($"{title}; one frame", results);
            return (results, drawers[0].DrawCalls);
        }
        finally
        {
            Array.ForEach(drawers, drawer => drawer.Dispose());
        }
    }

    // The wall clock would also count the time in which other programs had the processor.
    public static void DrawOnRequest(Action frame)
    {
        while (Console.ReadLine() is not null)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            double start = ThreadClock.Microseconds;
            for (int i = 0; i < FramesATurn; i++)
                frame();
            long allocated = (GC.GetAllocatedBytesForCurrentThread() - before) / FramesATurn;
            Console.WriteLine($"{(long)(ThreadClock.Microseconds - start)} {allocated} {Picture.DrawCalls}");
        }
    }

    /// <summary>The process of one library. It ends when its input does.</summary>
    private sealed class Drawer : IDisposable
    {
        private readonly Process _process;

        public Drawer(string library, string[] arguments)
        {
            Library = library;
            _process = Process.Start(new ProcessStartInfo("dotnet", [typeof(Drawer).Assembly.Location, .. arguments])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                Environment = { ["GALLIUM_NOOP"] = "1", ["GALLIUM_THREAD"] = "0" },
            })!;
            for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < 2;)
                Draw();
        }

        public string Library { get; }

        public long AllocatedBytes { get; private set; }

        public int DrawCalls { get; private set; }

        /// <summary>Takes one turn, and answers the microseconds of a frame.</summary>
        public double Draw()
        {
            _process.StandardInput.WriteLine();
            string[] answer = _process.StandardOutput.ReadLine()?.Split(' ') ?? throw new IOException($"{Library} has ended.");
            AllocatedBytes = long.Parse(answer[1]);
            DrawCalls = int.Parse(answer[2]);
            return (double)long.Parse(answer[0]) / FramesATurn;
        }

        public void Dispose()
        {
            _process.StandardInput.Close();
            _process.Dispose();
        }
    }
}
