/*
 * Moves the finished glyph quads of a text into columns without turning or scaling them. Created
 * finds the text and sets it to overflow; ModifyMesh then reads the lines of the text's last
 * layout and shifts each character's four vertices. The generator is shared, so its layout must
 * still be this text's when the mesh is modified.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>Stands the lines of the <see cref="OText"/> beside it upright, as columns from right to left.</summary>
public sealed class VerticalText : MeshEffect
{
    /// <summary>From one character of a column to the next, in font sizes.</summary>
    public float spacing = 1;

    private OText? oTxt;

    public override void Created()
    {
        oTxt = this.Get<OText>();
        if (oTxt == null)
            return;
        oTxt.HorizontalOverflow = HorizontalOverflow.Overflow;
        oTxt.VerticalOverflow = VerticalOverflow.Overflow;
        oTxt.TakesPointer = false;
    }

    public override void Modify(MeshBuilder mesh) => ModifyMesh(mesh);

    public void ModifyMesh(MeshBuilder mesh)
    {
        if (!IsLive || oTxt == null)
            return;

        int size = oTxt.Font.SizeOrDefault(oTxt.Size);
        // The centre of the first character, half a font size in from the top right corner.
        Vector2 first = oTxt.RectTransform.SizeDelta / 2 - new Vector2(size / 2);
        Vector2 step = new Vector2(oTxt.LineSpacing, spacing) * size;
        ReadOnlySpan<TextLine> lines = oTxt.DrawGenerator.Lines;
        for (int column = 0; column < lines.Length; column++)
        {
            int start = lines[column].FirstCharacter;
            // Leaves out the last unit before the next line, its line break: with lines starting
            // at 0 and 4, the first column takes 0 to 2.
            int end = column + 1 < lines.Length ? lines[column + 1].FirstCharacter - 1 : oTxt.DrawGenerator.VisibleCount;
            // The mesh may hold fewer quads than the layout has characters, and a slice beyond its
            // end would throw.
            for (int character = start; character < Math.Min(end, mesh.VertexCount / 4); character++)
                CenterOn(mesh.Vertices.Slice(character * 4, 4), first - step * new Vector2(column, character - start));
        }
    }

    private static void CenterOn(Span<UiVertex> quad, Vector2 place)
    {
        // Corners 0 and 2 are opposite, so their mean is the quad's centre.
        Vector3 shift = new Vector3(place, 0) - (quad[0].Position + quad[2].Position) / 2;
        foreach (ref UiVertex corner in quad)
            corner.Position += shift;
    }
}
