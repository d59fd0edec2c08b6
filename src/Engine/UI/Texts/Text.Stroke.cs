using System.Numerics;
using Engine.Graphics;
using Engine.Text;

namespace Engine.UI;

public partial class Text
{
    private static readonly List<TextVertex> Strokes = [];

    /// <summary>
    /// Of a round stroke along the edge of every glyph, in local units; the glyph covers its inner half. The strokes are glyphs of
    /// their own in the font's texture, so they cost one more quad for each character and no draw call.
    /// </summary>
    [Authored]
    public float StrokeWidth { get; set => SetShape(ref field, value); }

    /// <summary>It fades with the text.</summary>
    [Authored]
    public Color StrokeColor { get; set => SetShape(ref field, value); } = Color.Black;

    // After the effects, so that they find the quads where they expect them, and the strokes follow what they have moved.
    private protected override void FinishMesh(MeshBuilder mesh)
    {
        int count = mesh.VertexCount;
        if (StrokeWidth <= 0 || count == 0 || !DrawGenerator.Strokes(StrokeWidth / Font.SizeOrDefault(Size), Strokes))
            return;

        ReadOnlySpan<TextVertex> glyphs = DrawGenerator.Vertices;
        Color32 ink = StrokeColor;
        float unitsPerPixel = 1 / PixelsPerUnit;
        int quad = 0;
        mesh.Repeat(2);
        foreach (ref UiVertex vertex in mesh.Vertices[..count])
        {
            int corner = FindCorner(glyphs, vertex.Uv0, quad);
            vertex.Color = ink with { A = corner < 0 ? (byte)0 : (byte)(ink.A * vertex.Color.A / 255) };
            if (corner < 0)
                continue;
            vertex.Position += (Strokes[corner].Position - glyphs[corner].Position) * unitsPerPixel;
            vertex.Uv0 = Strokes[corner].Uv;
            quad = corner & ~3;
        }
    }

    /// <summary>Effects may copy and reorder vertices, but a corner is still known by its place in the texture; else −1.</summary>
    private static int FindCorner(ReadOnlySpan<TextVertex> glyphs, Vector2 uv, int from)
    {
        for (int step = 0, index = from; step < glyphs.Length; step++, index = index + 1 < glyphs.Length ? index + 1 : 0)
        {
            if (glyphs[index].Uv == uv)
                return index;
        }
        return -1;
    }
}
