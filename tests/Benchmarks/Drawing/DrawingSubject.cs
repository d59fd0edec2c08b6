using System.Diagnostics;
using Engine.Graphics;

namespace Velquin.Benchmarks;

/// <summary>
/// What thousands of quads cost the processor, with an OpenGL driver (Mesa's) that only checks its calls; see
/// <see cref="Uploads"/>. Each library owns window and context, so each runs in a process of its own and draws frames in its turn.
/// </summary>
internal sealed class DrawingSubject : ISubject
{
    private const int Rounds = 31, FramesATurn = 100;
    private const string Serve = "--serve";

    private static readonly Dictionary<string, Func<QuadScene, Action>> Libraries = new()
    {
        ["Velquin"] = OurDrawing.Prepare,
        ["MonoGame"] = MonoGameDrawing.Prepare,
        ["raylib"] = RaylibDrawing.Prepare,
    };

    private static readonly Bar[] Bars =
    [
        new("moving", "10,000 sprites of one atlas, all moving", 0.9, 0.35, 1),
        new("resting", "10,000 sprites, 200 moving", 0.3, 0.1, 1),
        new("textures", "10,000 moving sprites of 20 textures in turn", 0.12, 0.5, 625),
        new("texts", "2,000 texts of 12 letters, 100 changing", 0.5, 0.12, 1),
    ];

    public string Word => "drawing";

    public string Description => "[SCENE...] frames of quads and texts against MonoGame and raylib, which need a display (xvfb-run -a)";

    public void Run(string[] arguments)
    {
        if (arguments is [Serve, var library, var scene])
        {
            DrawOnRequest(Libraries[library](new QuadScene(scene)));
            return;
        }
        foreach (Bar bar in Bars.Where(bar => arguments.Length == 0 || arguments.Contains(bar.Scene)))
            Compare(bar);
    }

    private static void DrawOnRequest(Action frame)
    {
        while (Console.ReadLine() is not null)
        {
            (long before, double start) = (GC.GetAllocatedBytesForCurrentThread(), ThreadClock.Microseconds);
            for (int i = 0; i < FramesATurn; i++)
                frame();
            long allocated = (GC.GetAllocatedBytesForCurrentThread() - before) / FramesATurn;
            Console.WriteLine($"{(long)(ThreadClock.Microseconds - start)} {allocated} {Picture.DrawCalls}");
        }
    }

    // The wall clock would also count the time in which other programs had the processor.
    private void Compare(Bar bar)
    {
        Drawer[] drawers = [.. Libraries.Keys.Select(library => new Drawer(library, [Word, Serve, library, bar.Scene]))];
        try
        {
            double[][] rounds = [.. Enumerable.Range(0, Rounds).Select(_ => Array.ConvertAll(drawers, drawer => drawer.Draw()))];
            Result[] results = [.. drawers.Select((drawer, who) => new Result(
                drawer.Library,
                Race.Median(rounds.Select(times => times[who])),
                Race.Median(rounds.Select(times => times[who] / times[0])),
                drawer.AllocatedBytes))];
            Race.Print($"{bar.Scene}: {bar.Title}; one frame", results);
            Race.PrintBar("of MonoGame's time", 1 / results[1].Ratio, bar.OfMonoGame);
            Race.PrintBar("of raylib's time", 1 / results[2].Ratio, bar.OfRaylib);
            Race.PrintBar("draw calls", drawers[0].DrawCalls, bar.DrawCalls);
            Race.PrintBar("bytes allocated", drawers[0].AllocatedBytes, 0);
        }
        finally
        {
            Array.ForEach(drawers, drawer => drawer.Dispose());
        }
    }

    private sealed record Bar(string Scene, string Title, double OfMonoGame, double OfRaylib, int DrawCalls);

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
            (AllocatedBytes, DrawCalls) = (long.Parse(answer[1]), int.Parse(answer[2]));
            return (double)long.Parse(answer[0]) / FramesATurn;
        }

        public void Dispose()
        {
            _process.StandardInput.Close();
            _process.Dispose();
        }
    }
}
