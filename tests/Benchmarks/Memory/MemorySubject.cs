/*
 * Plays recorded tours in the built game with the memory probe inside and prints, for each tour,
 * the peak under each window. Play works out how long a tour must run and returns its samples; Run
 * groups them by window and also gathers them all, to check the peaks of all tours together
 * against two limits.
 */
namespace Velquin.Benchmarks;

/// <summary>The most memory that the real program holds under each window, on every recorded tour from a first start.</summary>
internal sealed class MemorySubject : ISubject
{
    private const string Lobby = "UILobbyMain";
    /// <summary>
    /// Five seconds at 0.0333 a step, in which the probe takes some fifteen more samples after the
    /// last input.
    /// </summary>
    private const int FramesAfterLastInput = 150;

    public string Word => "memory";

    public string Description => "[TOUR.txt ...] private memory, managed heap and textures of the real game, screen by screen";

    public void Run(string[] arguments)
    {
        string play = Path.Combine(Dotnet.Root, "world/Play");
        ProbedProgram.Publish();

        List<MemorySample> all = [];
        // Arguments are paths of tours; without them, every text file below the play folder is
        // taken, in sorted order.
        foreach (string tour in arguments is [] ? [.. Directory.GetFiles(play, "*.txt", SearchOption.AllDirectories).Order()] : arguments)
        {
            MemorySample[] samples = Play(tour);
            all.AddRange(samples);
            Console.WriteLine($"{Path.GetFileName(tour),-28}{"private MB",12}{"managed",10}{"textures",10}");
            foreach (var window in samples.GroupBy(sample => sample.Window))
            {
                // All three figures come from the sample with the most private memory, so the
                // managed heap and textures may have been larger at another moment.
                MemorySample most = window.MaxBy(sample => sample.Private);
                string name = window.Key == "" ? "start" : window.Key;
                Console.WriteLine($"  {name,-26}{most.Private,12:N0}{most.Managed,10:N0}{most.Textures,10:N0}");
            }
        }
        // Max throws on an empty sequence, so at least one of the tours must reach the lobby.
        Race.PrintBar("private MB in the lobby", all.Where(sample => sample.Window == Lobby).Max(sample => sample.Private), 280);
        Race.PrintBar("private MB anywhere", all.Max(sample => sample.Private), 350);
    }

    private static MemorySample[] Play(string tour)
    {
        // The frame is the first word of a line, as in "150 click 772 216"; lines that start
        // otherwise count as 0. If 150 is the highest, the tour runs for 300 frames.
        int lastInput = File.ReadLines(tour).Max(line => int.TryParse(line.Split(' ')[0], out int frame) ? frame : 0);
        string[] options = ["--input", tour, "--frames", $"{lastInput + FramesAfterLastInput}", "--step", "0.0333"];
        return ProbedProgram.Run<MemorySample[]>(nameof(MemoryProbe), ProbedProgram.Published, options);
    }
}
