using Engine;
using Engine.Graphics;

namespace Velquin.Benchmarks;

/// <summary>A <see cref="FrameProbe"/> that has every frame painted, though nobody sees the window.</summary>
internal static class PaintingProbe
{
    public static void Attach()
    {
        GameLoop.Join(FramePhase.Window, () => Picture.PaintsOnDemand = false);
        FrameProbe.Attach();
    }
}
