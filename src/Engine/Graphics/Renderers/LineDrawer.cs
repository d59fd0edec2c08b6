using System.Numerics;

namespace Engine.Graphics;

/// <summary>Draws a band through points of the object's local space, flat in its x and y. The texture runs once along it.</summary>
public sealed class LineDrawer : Renderer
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

    [Authored]
    public float StartWidth { get; set => SetShape(ref field, value); } = 1;

    [Authored]
    public float EndWidth { get; set => SetShape(ref field, value); } = 1;

    [Authored]
    public Color Color { get; set => SetShape(ref field, value); } = Color.White;

    private protected override Material DefaultMaterial => HasMaterial ? Material.Default : Material.Band;

    protected override void FillMesh(MeshBuilder mesh) => Band.Fill(mesh, _points, StartWidth, EndWidth, Color, isSmooth: false);

    private protected override void FillDrawnMesh(MeshBuilder mesh) =>
        Band.Fill(mesh, _points, StartWidth, EndWidth, Color, isSmooth: !HasMaterial);
}
