using System.Numerics;

namespace Engine.Graphics;

/// <summary>Draws a band through points of the object's local space, flat in its x and y. The texture runs once along it.</summary>
public sealed class LineDrawer : Renderer
{
    // At a sharp bend the band would otherwise run out into a long spike.
    private const float LongestCorner = 4;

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

    [Authored]
    public float StartWidth { get; set => SetShape(ref field, value); } = 1;

    [Authored]
    public float EndWidth { get; set => SetShape(ref field, value); } = 1;

    [Authored]
    public Color Color { get; set => SetShape(ref field, value); } = Color.White;

    protected override void FillMesh(MeshBuilder mesh)
    {
        float length = 0, gone = 0;
        for (int i = 1; i < _points.Length; i++)
            length += Vector3.Distance(_points[i - 1], _points[i]);

        for (int i = 0; length > 0 && i < _points.Length; i++)
        {
            gone += Vector3.Distance(_points[Math.Max(0, i - 1)], _points[i]);
            Vector3 side = SideAt(i) * float.Lerp(StartWidth, EndWidth, gone / length) / 2;
            mesh.AddVertex(_points[i] - side, Color, new Vector2(gone / length, 0));
            mesh.AddVertex(_points[i] + side, Color, new Vector2(gone / length, 1));
            if (i > 0)
            {
                mesh.AddTriangle(2 * i - 2, 2 * i - 1, 2 * i + 1);
                mesh.AddTriangle(2 * i + 1, 2 * i, 2 * i - 2);
            }
        }
    }

    /// <summary>To the left of the line, and longer than 1 at a bend, so that the band keeps its width.</summary>
    private Vector3 SideAt(int index)
    {
        Vector2 before = (_points[index] - _points[Math.Max(0, index - 1)]).To2D().Unit();
        Vector2 after = (_points[Math.Min(_points.Length - 1, index + 1)] - _points[index]).To2D().Unit();
        Vector2 along = (before + after).Unit();
        float narrowing = Math.Max(Vector2.Dot(along, before), Vector2.Dot(along, after));
        return new Vector3(-along.Y, along.X, 0) / Math.Max(narrowing, 1 / LongestCorner);
    }
}
