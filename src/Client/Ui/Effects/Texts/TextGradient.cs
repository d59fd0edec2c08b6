using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.UI;

/// <summary>
/// Runs a gradient across every glyph of the text beside it, cutting the glyph into strips at the keys. Add it after an outline.
/// </summary>
public sealed class TextGradient : MeshEffect
{
    private const int CornersOfGlyph = 6;

    public Gradient gradientColor = new();

    /// <summary>From top to bottom, else from left to right.</summary>
    public bool isVertical = true;
    public bool isMultiplyTextColor;

    /// <summary>Each channel is the product shifted by eight bits, so white times white is 254.</summary>
    public static Color32 Multiply(Color32 a, Color32 b) =>
        new((byte)(a.R * b.R >> 8), (byte)(a.G * b.G >> 8), (byte)(a.B * b.B >> 8), (byte)(a.A * b.A >> 8));

    public override void Modify(MeshBuilder mesh) => ModifyMesh(mesh);

    public void ModifyMesh(MeshBuilder mesh)
    {
        if (IsLive)
            ModifyVertices(mesh);
    }

    private void ModifyVertices(MeshBuilder mesh)
    {
        List<UiVertex> corners = ListPool<UiVertex>.Get();
        mesh.ToTriangles(corners);
        mesh.Clear();
        for (int first = 0; first + CornersOfGlyph <= corners.Count; first += CornersOfGlyph)
        {
            UiVertex topLeft = corners[first], topRight = corners[first + 1];
            UiVertex bottomRight = corners[first + 2], bottomLeft = corners[first + 4];
            if (isVertical)
                AddStrips(mesh, topLeft, topRight, bottomLeft, bottomRight);
            else
                AddStrips(mesh, topLeft, bottomLeft, topRight, bottomRight);
        }
        ListPool<UiVertex>.Release(corners);
    }

    /// <summary>Each cut lies at its key's share of what is left of the glyph. A single key colours the glyph whole.</summary>
    private void AddStrips(MeshBuilder mesh, UiVertex start1, UiVertex start2, UiVertex end1, UiVertex end2)
    {
        IReadOnlyList<Gradient.ColorKey> keys = gradientColor.Colors;
        multiplyColor(ref start1, keys[0].Color);
        multiplyColor(ref start2, keys[0].Color);
        for (int key = 1; key < keys.Count - 1; key++)
        {
            UiVertex cut1 = CreateVertexByTime(start1, end1, keys[key].Time);
            UiVertex cut2 = CreateVertexByTime(start2, end2, keys[key].Time);
            AddStrip(mesh, [start1, start2, cut2, cut2, cut1, start1]);
            start1 = cut1;
            start2 = cut2;
        }
        multiplyColor(ref end1, keys[^1].Color);
        multiplyColor(ref end2, keys[^1].Color);
        AddStrip(mesh, [start1, start2, end2, end2, end1, start1]);
    }

    private static void AddStrip(MeshBuilder mesh, ReadOnlySpan<UiVertex> corners)
    {
        int first = mesh.VertexCount;
        foreach (UiVertex corner in corners)
            mesh.AddVertex(corner);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first + 3, first + 4, first + 5);
    }

    private UiVertex multiplyColor(ref UiVertex vertex, Color color)
    {
        vertex.Color = isMultiplyTextColor ? Multiply(vertex.Color, color) : color;
        return vertex;
    }

    private UiVertex CreateVertexByTime(UiVertex start, UiVertex end, float time)
    {
        var vertex = new UiVertex(
            Vector3.Lerp(start.Position, end.Position, time),
            Color32.Lerp(start.Color, end.Color, time),
            Vector2.Lerp(start.Uv0, end.Uv0, time))
        {
            Normal = Vector3.Lerp(start.Normal, end.Normal, time),
            Tangent = Vector4.Lerp(start.Tangent, end.Tangent, time),

            // An outline keeps the glyph's rectangle in these two.
            Uv1 = Vector2.Lerp(start.Uv1, end.Uv1, time),
            Uv2 = Vector2.Lerp(start.Uv2, end.Uv2, time),
        };
        return multiplyColor(ref vertex, gradientColor.Evaluate(time));
    }
}
