using Engine.Scene;

namespace Engine.Graphics;

/// <summary>The graphics and renderers whose paints are out of date.</summary>
internal static class RebuildQueue
{
    // Rebuilding may mark others, as when a font's texture grows; one that marks itself each time must not hold up the frame.
    private const int MostRounds = 4;

    private static readonly Queue<IPainter> Waiting = [];

    public static bool IsRunning { get; private set; }

    public static void Add(IPainter painter) => Waiting.Enqueue(painter);

    public static void Run()
    {
        if (IsRunning)
            return;

        IsRunning = true;
        for (int round = 0; round < MostRounds; round++)
        {
            for (int left = Waiting.Count; left > 0 && Waiting.TryDequeue(out IPainter? painter); left--)
                Guarded.Run(static painter => painter.Rebuild(), painter, (Component)painter);
        }
        IsRunning = false;
    }
}
