/*
 * Hands its six points unchanged to the inherited Follow each frame, so edited fields reshape the
 * curve.
 */
using System.Numerics;

/// <summary>The curve in space.</summary>
public sealed class DrawBezier3D : BezierSample
{
    public Vector3 pos0, pos1 = new(0.25f), pos2 = new(0.5f), pos3 = new(0.75f), pos4 = Vector3.One, pos5 = Vector3.One;

    public override void EachFrame() => Follow(pos0, pos1, pos2, pos3, pos4, pos5);
}
