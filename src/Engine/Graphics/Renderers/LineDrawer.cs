using System.Numerics;

namespace Engine.Graphics;

/// <summary>Draws a band through points of the object's local space, flat in its x and y. The texture runs once along it.</summary>
public sealed class LineDrawer() : BandRenderer(endWidth: 1)
{
    [Authored]
    private Vector3[] _points = [];

    public ReadOnlySpan<Vector3> Points
    {
        get => _points;
        set
        {
            Array.Resize(ref _points, value.Length);
            value.CopyTo(_points);
            MarkMesh();
        }
    }

    private protected override void FillBand(MeshBuilder mesh, bool isSmooth) =>
        Band.Fill(mesh, _points, StartWidth, EndWidth, Color, isSmooth);
}
