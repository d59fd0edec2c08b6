/*
 * Draws one squeezed copy of the texture's UvRect and reflects it about the centre of the adjusted
 * rectangle. FillMesh falls back to the base image when mirroring is off or there is no texture;
 * otherwise GenerateMirrorSprite clears the mesh and adds one or two columns.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;

/// <summary>Draws its texture in one half or quarter and completes it by reflection.</summary>
public class UIMirrorRawImage : ORawImage
{
    public bool m_IsMirror = true;
    public MirrorStyle m_MirrorStyle;

    /// <inheritdoc cref="UIMirrorImage.MirrorStyle"/>
    /// <summary>Where the mirrored copies go.</summary>
    public enum MirrorStyle
    {
        LeftRight,
        TopBottom,
        Quad,
    }

    public override void FillMesh(MeshBuilder mesh)
    {
        if (m_IsMirror && Texture != null)
            GenerateMirrorSprite(mesh);
        else
            base.FillMesh(mesh);
    }

    private void GenerateMirrorSprite(MeshBuilder mesh)
    {
        mesh.Clear();
        bool across = m_MirrorStyle is MirrorStyle.LeftRight or MirrorStyle.Quad;
        bool down = m_MirrorStyle is MirrorStyle.TopBottom or MirrorStyle.Quad;
        Rect rect = AdjustedRect;
        Vector2 center = (rect.Min + rect.Max) / 2;
        Patch upright = new Patch(rect.Min, rect.Max, UvRect.Min, UvRect.Max).Squeezed(across, down);
        // With Quad both columns are added and each brings its top-bottom copy, which makes four
        // quads. If neither flag is set, the cleared mesh stays empty.
        if (across || down)
            AddColumn(upright);
        if (across)
            AddColumn(upright.Mirrored(0, center.X));

        // Takes the upper patch, and adds the lower one only when mirroring down.
        void AddColumn(Patch top)
        {
            Add(top);
            if (down)
                Add(top.Mirrored(1, center.Y));
        }

        void Add(Patch patch) => VariantImageUtils.AddQuad(mesh, patch.From, patch.To, Color, patch.UvFrom, patch.UvTo);
    }
}
