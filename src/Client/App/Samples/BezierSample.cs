using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;

/// <summary>A development aid: draws the curve of six control points, and shows and hides a popup with the keys S and B.</summary>
public abstract class BezierSample : Component
{
    /// <summary>Markers, one for each control point.</summary>
    public SceneObject[] balls = [];
    public Popup? popUp;

    /// <summary>Carries the <see cref="LineDrawer"/>.</summary>
    public SceneObject line = null!;
    public int pointCount = 300;

    private LineDrawer _drawer = null!;
    private Vector3[] _points = [];

    public override void Created()
    {
        _drawer = line.Get<LineDrawer>()!;
        _points = new Vector3[pointCount];
    }

    protected void Follow(params ReadOnlySpan<Vector3> p)
    {
        for (int i = 0; i < _points.Length; i++)
            _points[i] = Bezier.GetPoint(p[0], p[1], p[2], p[3], p[4], p[5], (i + 1f) / _points.Length);
        _drawer.Points = _points;
        for (int i = 0; i < Math.Min(balls.Length, p.Length); i++)
            balls[i].Transform.Position = p[i];

        if (popUp != null && Keys.WentDown(Key.S))
            RoutineProxy.Start(popUp.Show());
        if (popUp != null && Keys.WentDown(Key.B))
            RoutineProxy.Start(popUp.Hide());
    }
}
