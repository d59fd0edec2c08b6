/*
 * Passes its six plane points, lifted to depth zero, to the inherited Follow each frame, so
 * changed fields redraw the curve.
 */
using System.Numerics;

/// <summary>The curve in the plane.</summary>
public sealed class DrawBezier : BezierSample
{
    public Vector2 pos0, pos1 = new(0.25f), pos2 = new(0.5f), pos3 = new(0.75f), pos4 = Vector2.One, pos5 = Vector2.One;

    public override void EachFrame() => Follow(new(pos0, 0), new(pos1, 0), new(pos2, 0), new(pos3, 0), new(pos4, 0), new(pos5, 0));
}
