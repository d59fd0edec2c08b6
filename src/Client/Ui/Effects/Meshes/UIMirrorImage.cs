/*
 * Builds the image's mesh from one part of its sprite plus reflections of that part about the
 * centre of the adjusted rectangle. FillMesh leaves the work to the base image when mirroring is
 * off or no sprite is active; otherwise GenerateMirrorSprite clears the mesh and takes the plain
 * or the sliced path. Where these reflect, AddRow adds the left-right copy, while its callers make
 * the top-bottom one.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.UI;

/// <summary>Draws its sprite in one half or quarter and completes it by reflection, so that symmetric art is stored only once.</summary>
public class UIMirrorImage : OImage
{
    public bool m_IsMirror = true;
    public MirrorStyle m_MirrorStyle;

    /// <summary>The left half, the top half or the top left quarter is the upright one.</summary>
    public enum MirrorStyle
    {
        LeftRight,
        TopBottom,
        Quad,
    }

    private bool MirrorsAcross => m_MirrorStyle is MirrorStyle.LeftRight or MirrorStyle.Quad;

    private bool MirrorsDown => m_MirrorStyle is MirrorStyle.TopBottom or MirrorStyle.Quad;

    public override void FillMesh(MeshBuilder mesh)
    {
        if (m_IsMirror && ActiveSprite is { } shown)
            GenerateMirrorSprite(mesh, shown);
        else
            base.FillMesh(mesh);
    }

    private void GenerateMirrorSprite(MeshBuilder mesh, Sprite shown)
    {
        mesh.Clear();
        if (Type == ImageType.Sliced)
        {
            GenerateSlicedSprite(mesh, shown);
            return;
        }

        // Only the outermost grid lines, 0 and 3, are used here, so the whole sprite becomes one
        // patch, squeezed on each mirrored axis to leave room for its reflection.
        SliceGrid grid = SliceGrid.Of(shown, AdjustedRect, Vector4.Zero, PixelsPerUnit);
        Patch upright = Patch.Of(new(grid.X[0], grid.Y[0], grid.X[3], grid.Y[3]), shown.OuterUv).Squeezed(MirrorsAcross, MirrorsDown);
        if (MirrorsDown)
            AddRow(mesh, upright.Mirrored(1, grid.Center.Y), grid.Center);
        // Quad thus adds two rows of two patches, the other styles two patches in all. A value
        // outside the enum adds none, and the mesh stays cleared.
        if (MirrorsDown || MirrorsAcross)
            AddRow(mesh, upright, grid.Center);
    }

    /// <summary>The sprite is sliced over the whole rectangle; what lies beyond the centre lines gives way to the reflection.</summary>
    private void GenerateSlicedSprite(MeshBuilder mesh, Sprite shown)
    {
        // Without borders the sprite is drawn once, with no reflection, whatever the style.
        if (!HasBorder)
        {
            GenerateSimpleSprite(mesh, shown);
            return;
        }

        Rect rect = AdjustedRect;
        SliceGrid grid = SliceGrid.Of(shown, rect, GetAdjustedBorders(shown.Border / PixelsPerUnit, rect), PixelsPerUnit);
        Vector2 center = grid.Center;
        // Index 4 gives row 1 and column 1, the middle cell, which FillCenter can leave out.
        for (int index = 0; index < 9 && (MirrorsAcross || MirrorsDown); index++)
        {
            Patch cell = grid[index / 3, index % 3];
            if ((index == 4 && !FillCenter) || (MirrorsAcross && cell.From.X > center.X) || (MirrorsDown && cell.To.Y < center.Y))
                continue;

            // A cell that straddles a centre line is cut there, or it would overlap its own
            // reflection. In a rectangle from 0 to 100, a cell from 10 to 90 keeps 10 to 50, and
            // its copy covers 50 to 90.
            cell = MirrorsAcross ? cell.Before(0, center.X) : cell;
            cell = MirrorsDown ? cell.After(1, center.Y) : cell;
            AddRow(mesh, cell, center);
            if (MirrorsDown)
                AddRow(mesh, cell.Mirrored(1, center.Y), center);
        }
    }

    private void GenerateSimpleSprite(MeshBuilder mesh, Sprite shown) =>
        AddPatch(mesh, Patch.Of(GetDrawingDimensions(shown), shown.OuterUv));

    private Vector4 GetDrawingDimensions(Sprite shown) => shown.EdgesWithin(AdjustedRect);

    private static Vector4 GetAdjustedBorders(Vector4 border, Rect rect) => SliceGrid.FitBorders(border, rect);

    private void AddRow(MeshBuilder mesh, Patch left, Vector2 center)
    {
        AddPatch(mesh, left);
        if (MirrorsAcross)
            AddPatch(mesh, left.Mirrored(0, center.X));
    }

    private void AddPatch(MeshBuilder mesh, Patch patch) => AddQuad(mesh, patch.From, patch.To, Color, patch.UvFrom, patch.UvTo);

    [ForScripts]
    private static void AddQuad(MeshBuilder mesh, Vector2 posMin, Vector2 posMax, Color color, Vector2 uvMin, Vector2 uvMax) =>
        mesh.AddQuad(posMin, posMax, color, uvMin, uvMax);
}
