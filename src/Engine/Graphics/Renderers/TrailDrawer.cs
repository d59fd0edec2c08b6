using System.Numerics;
using Engine.Scene;
using Engine.Time;

namespace Engine.Graphics;

/// <summary>
/// Draws a band along the path that its object has lately taken through the world. It starts at the object; widths are in world units.
/// </summary>
public sealed class TrailDrawer() : BandRenderer(endWidth: 0), IAdvancing
{
    /// <summary>How long a piece of the path stays.</summary>
    public float Seconds = 0.5f;

    /// <summary>The newest first.</summary>
    private readonly List<(Vector3 Position, double Time)> _path = [];

    FramePhase IAdvancing.Phase => FramePhase.Particles;

    public override void Disabled()
    {
        base.Disabled();
        _path.Clear();
    }

    void IAdvancing.Advance()
    {
        int before = _path.Count;
        if (before == 0 || _path[0].Position != Transform.Position)
            _path.Insert(0, (Transform.Position, GameClock.NowAsDouble));
        while (_path.Count > 1 && GameClock.NowAsDouble - _path[^1].Time > Seconds)
            _path.RemoveAt(_path.Count - 1);

        // An object that rests keeps its one point fresh, to set out from.
        if (_path.Count == 1)
            _path[0] = (_path[0].Position, GameClock.NowAsDouble);
        if (before > 1 || _path.Count > 1)
            MarkMesh();
    }

    private protected override void FillBand(MeshBuilder mesh, bool isSmooth)
    {
        const int MostPoints = 512;
        Span<Vector3> points = stackalloc Vector3[Math.Min(_path.Count, MostPoints)];
        for (int i = 0; i < points.Length; i++)
            points[i] = _path[i].Position;
        Band.Fill(mesh, points, StartWidth, EndWidth, Color, isSmooth);
        foreach (ref UiVertex vertex in mesh.Vertices)
            vertex.Position = Transform.PointToLocal(vertex.Position);
    }
}
