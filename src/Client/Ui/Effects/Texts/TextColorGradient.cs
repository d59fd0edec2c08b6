using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Colours the text beside it with two colours, and can bend its line into an arc. Add it before an outline.</summary>
public sealed class TextColorGradient : MeshEffect
{
    public ColorDirection direction = ColorDirection.none;
    public Color color0 = Color.White;
    public Color color1 = Color.Black;

    /// <summary>1 is half a circle that arches upwards, -1 one that hangs.</summary>
    public float bend;

    private Text? txt;

    /// <summary>Horizontal runs along the whole text, vertical down each glyph.</summary>
    public enum ColorDirection
    {
        horizontal,
        vertical,
        none,
    }

    public override void Created() => txt = this.Get<Text>();

    public override void Modify(MeshBuilder mesh) => ModifyMesh(mesh);

    public void ModifyMesh(MeshBuilder mesh)
    {
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            if (direction == ColorDirection.horizontal)
                mesh[i].Color = Color.Lerp(color0, color1, (float)i / mesh.VertexCount);
            else if (direction == ColorDirection.vertical)
                mesh[i].Color = i % 4 < 2 ? color0 : color1;
        }
        if (bend != 0)
            BendText(mesh);
    }

    /// <summary>Stands every glyph upright on an arc that is as long as the text is wide.</summary>
    public void BendText(MeshBuilder mesh)
    {
        float width = txt == null ? 0 : txt.PreferredWidth;
        if (width <= float.Epsilon)
            return;

        float radius = width / MathF.PI / bend;

        // With a negative radius the angle must turn the other way too, or a hanging text would read backwards.
        float anglePerUnit = MathF.PI * Math.Clamp(bend, -1, 1) / width;
        for (int first = 0; first + 4 <= mesh.VertexCount; first += 4)
        {
            Span<UiVertex> quad = mesh.Vertices.Slice(first, 4);
            float foot = quad[3].Position.Y;
            Vector3 left = OnArc(quad[3].Position);
            Vector3 right = OnArc(quad[2].Position);
            Vector3 up = new Vector3(left.Y - right.Y, right.X - left.X, 0).Unit();
            quad[0].Position = left + up * (quad[0].Position.Y - foot);
            quad[1].Position = right + up * (quad[1].Position.Y - foot);
            quad[2].Position = right;
            quad[3].Position = left;
        }

        Vector3 OnArc(Vector3 point)
        {
            (float sin, float cos) = MathF.SinCos(anglePerUnit * point.X);
            return new Vector3(sin, cos, 0) * (radius + point.Y) - Vector3.UnitY * radius;
        }
    }
}
