using System.Numerics;
using Engine;
using Engine.Graphics;

/// <summary>A bar: its sliced sprite is laid over the whole rectangle and cut off at the fill level, so borders never stretch.</summary>
public class UIFillSlicedImage : OImage
{
    public bool m_IsSliceFilled = true;
    public SliceFillMethod m_SliceFillMethod;

    /// <summary>Only stored: filling always begins at the left or the bottom.</summary>
    public bool m_FillOriginFromZero = true;
    public bool m_SliceFillCenter = true;
    public EdgeFillMethod m_EdgeFillMethod;

    [Authored]
    private float m_SliceFillAmount = 1;

    /// <summary>The axis along which the image fills.</summary>
    public enum SliceFillMethod
    {
        Horizontal,
        Vertical,
    }

    /// <summary>Only <see cref="CutOut"/> draws anything.</summary>
    public enum EdgeFillMethod
    {
        CutOut,
        SlicedEdge,
    }

    /// <summary>The share of the rectangle that is drawn.</summary>
    public float sliceFillAmount { get => m_SliceFillAmount; set => SetShape(ref m_SliceFillAmount, value); }

    public override void FillMesh(MeshBuilder mesh)
    {
        if (m_IsSliceFilled && ActiveSprite is { } shown)
            GenerateSlicedFilledSprite(mesh, shown);
        else
            base.FillMesh(mesh);
    }

    private void GenerateSlicedFilledSprite(MeshBuilder mesh, Sprite shown)
    {
        mesh.Clear();
        int axis = (int)m_SliceFillMethod;
        if (m_EdgeFillMethod != EdgeFillMethod.CutOut || axis is not (0 or 1) || !(m_SliceFillAmount > 0))
            return;

        // A sprite's outline and glow may reach beyond the rectangle; a full bar shows them too.
        Rect rect = AdjustedRect;
        float level = m_SliceFillAmount >= 1 ? float.PositiveInfinity : rect.Min[axis] + m_SliceFillAmount * rect.Size[axis];
        SliceGrid grid = SliceGrid.Of(shown, rect, GetAdjustedBorders(shown.Border / PixelsPerUnit, rect), PixelsPerUnit);
        for (int index = 0; index < 9; index++)
        {
            Patch cell = grid[index / 3, index % 3];
            if (cell.From[axis] <= level && (index != 4 || m_SliceFillCenter))
                AddPatch(mesh, cell.Before(axis, level));
        }
    }

    private static Vector4 GetAdjustedBorders(Vector4 border, Rect rect) => SliceGrid.FitBorders(border, rect);

    private void AddPatch(MeshBuilder mesh, Patch patch) => AddQuad(mesh, patch.From, patch.To, Color, patch.UvFrom, patch.UvTo);

    [ForScripts]
    private static void AddQuad(MeshBuilder mesh, Vector2 posMin, Vector2 posMax, Color color, Vector2 uvMin, Vector2 uvMax) =>
        mesh.AddQuad(posMin, posMax, color, uvMin, uvMax);
}
