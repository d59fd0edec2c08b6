/*
 * Compares the time of a frame between three drawing libraries, scene by scene, and prints each
 * figure beside its bar. The same Run serves two roles: called by a user it starts a race for each
 * chosen scene, and called with the serve word it is the child process that draws one scene with
 * one library.
 */
namespace Velquin.Benchmarks;

/// <summary>What thousands of quads cost the processor, in a <see cref="DrawingRace"/>.</summary>
internal sealed class DrawingSubject : ISubject
{
    /// <summary>
    /// Compare reads the results by position, so the order here counts: the first entry is the
    /// yardstick, then MonoGame, then raylib.
    /// </summary>
    private static readonly Dictionary<string, Func<QuadScene, Action>> Libraries = new()
    {
        ["Velquin"] = OurDrawing.Prepare,
        ["MonoGame"] = MonoGameDrawing.Prepare,
        ["raylib"] = RaylibDrawing.Prepare,
    };

    /// <summary>
    /// The 625 draw calls follow from the 16 texture units in OurDrawing: with 20 textures in turn
    /// every 17th quad needs a new call, and 10,000 / 16 = 625.
    /// </summary>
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
        if (arguments is [DrawingRace.Serve, var library, var scene])
        {
            DrawingRace.DrawOnRequest(Libraries[library](new QuadScene(scene)));
            return;
        }
        // Without arguments every scene runs; a name that matches no scene selects nothing.
        foreach (Bar bar in Bars.Where(bar => arguments.Length == 0 || arguments.Contains(bar.Scene)))
            Compare(bar);
    }

    private void Compare(Bar bar)
    {
        (Result[] results, int drawCalls) = DrawingRace.Run($"{bar.Scene}: {bar.Title}", Libraries.Keys, Word, bar.Scene);
        // Ratio is a library's time over Velquin's, so its inverse is Velquin's share: a ratio of
        // 4 prints as 0.25.
        Race.PrintBar("of MonoGame's time", 1 / results[1].Ratio, bar.OfMonoGame);
        Race.PrintBar("of raylib's time", 1 / results[2].Ratio, bar.OfRaylib);
        Race.PrintBar("draw calls", drawCalls, bar.DrawCalls);
        Race.PrintBar("bytes allocated", results[0].AllocatedBytes, 0);
    }

    private sealed record Bar(string Scene, string Title, double OfMonoGame, double OfRaylib, int DrawCalls);
}
