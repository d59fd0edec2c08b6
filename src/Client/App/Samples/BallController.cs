using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

/// <summary>A development aid: prepares a line for a ball's path.</summary>
public sealed class BallController : Component
{
    private const int PointCount = 100;

    public LineDrawer line = null!;

    public override void FirstFrame() => line.Points = new Vector3[PointCount];
}
