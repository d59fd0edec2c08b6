using System.Numerics;
using Engine.Graphics;

namespace Engine.UI;

/// <summary>Puts shifted copies of the mesh, in one colour, behind it. They fade with the graphic.</summary>
public abstract class OffsetEffect : MeshEffect
{
    [Authored]
    public Color Color { get; set => SetShape(ref field, value); } = new(0, 0, 0, 0.5f);

    [Authored]
    public Vector2 Distance { get; set => SetShape(ref field, value); } = new(1, -1);

    /// <param name="directions">One copy for each, shifted by it times <see cref="Distance"/>.</param>
    protected void AddCopies(MeshBuilder mesh, ReadOnlySpan<Vector2> directions)
    {
        (int count, Color32 color) = (mesh.VertexCount, Color);
        mesh.Repeat(directions.Length + 1);
        for (int copy = 0; copy < directions.Length; copy++)
        {
            Vector3 shift = (directions[copy] * Distance).To3D();
            foreach (ref UiVertex vertex in mesh.Vertices.Slice(copy * count, count))
            {
                vertex.Position += shift;
                vertex.Color = color with { A = (byte)(color.A * vertex.Color.A / 255) };
            }
        }
    }
}
