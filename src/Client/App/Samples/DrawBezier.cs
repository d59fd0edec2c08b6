using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;

/// <summary>A development aid: draws the curve of six control points, and shows and hides a popup with the keys S and B.</summary>
public sealed class DrawBezier : Component
{
    public Vector2 pos0, pos1 = new(0.25f), pos2 = new(0.5f), pos3 = new(0.75f), pos4 = Vector2.One, pos5 = Vector2.One;

    /// <summary>Markers, one for each control point.</summary>
    public SceneObject[] balls = [];
    public Popup? popUp;

    /// <summary>Carries the <see cref="LineDrawer"/>.</summary>
    public SceneObject line = null!;
    public int pointCount = 300;

    private LineDrawer _drawer = null!;
    private Vector3[] _points = [];

    public override void Created() => (_drawer, _points) = (line.Get<LineDrawer>()!, new Vector3[pointCount]);

    public override void EachFrame()
    {
        ReadOnlySpan<Vector3> p = [new(pos0, 0), new(pos1, 0), new(pos2, 0), new(pos3, 0), new(pos4, 0), new(pos5, 0)];
        for (int i = 0; i < _points.Length; i++)
            _points[i] = Bezier.GetPoint(p[0], p[1], p[2], p[3], p[4], p[5], (i + 1f) / _points.Length);
        _drawer.Points = _points;
        for (int i = 0; i < Math.Min(balls.Length, p.Length); i++)
            balls[i].Transform.Position = p[i];

        if (popUp != null && Keys.WentDown(Key.S))
            popUp.Show();
        if (popUp != null && Keys.WentDown(Key.B))
            popUp.Hide();
    }
}
