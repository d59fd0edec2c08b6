/*
 * Cuts a sprite into a grid of equal quads and draws it with a crush material. RefreshImageShader
 * makes that material once and assigns it, on creation and again on each enabling, and
 * RenderMaterial prefers it to the base one. FillMesh builds the quads and then copies each
 * position into Uv1 for the shader; without a sprite it leaves the mesh to the base class.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;

/// <summary>An image drawn as a fine grid, whose shader dents it around the forces of a <see cref="UICrushImageAssistant"/>.</summary>
public sealed class UICrushImage : OImage
{
    public const int MAX_GRID_UNITS = 256;

    /// <summary>Cells along each side.</summary>
    [Authored]
    internal int _meshGridUnits = 32;

    private Material? _crushMaterial;

    public Material materialForRendering => _crushMaterial ?? base.RenderMaterial;

    public override Material RenderMaterial => materialForRendering;

    public override void Enabled()
    {
        base.Enabled();
        RefreshImageShader();
    }

    public override void Created()
    {
        base.Created();
        RefreshImageShader();
    }

    public override void Destroying()
    {
        base.Destroying();
        _crushMaterial = null;
    }

    public void RefreshImageShader()
    {
        // A failed attempt leaves the field null, so the next call tries again.
        _crushMaterial ??= UiShaders.NewMaterialOrNone(UiShaders.Crush);
        if (_crushMaterial != null)
            material = _crushMaterial;
    }

    public void SwitchGrayStatus(bool gray) => material?.WithGrey(gray);

    public void Clear()
    {
        // _crushMaterial stays, so RenderMaterial still returns it and the next RefreshImageShader
        // assigns it again.
        material = null;
        sprite = null;
    }

    public override void FillMesh(MeshBuilder mesh)
    {
        if (ActiveSprite is not { } shown)
        {
            base.FillMesh(mesh);
            return;
        }

        mesh.Clear();
        // The limited value is written back to the field; 32 gives 1,024 quads, 256 gives 65,536.
        _meshGridUnits = Math.Clamp(_meshGridUnits, 1, MAX_GRID_UNITS);
        SliceGrid grid = SliceGrid.Of(shown, AdjustedRect, Vector4.Zero, PixelsPerUnit);
        Patch whole = Patch.Of(new(grid.X[0], grid.Y[0], grid.X[3], grid.Y[3]), shown.OuterUv);
        for (int column = 0; column < _meshGridUnits; column++)
        {
            for (int row = 0; row < _meshGridUnits; row++)
            {
                // Corners are shares of the whole: with 32 units, column 3 spans 0.09375 to 0.125
                // and column 4 starts where it ends, so neighbours meet without a gap.
                Vector2 from = new Vector2(column, row) / _meshGridUnits;
                Vector2 to = new Vector2(column + 1, row + 1) / _meshGridUnits;
                VariantImageUtils.AddQuad(
                    mesh, Vector2.Lerp(whole.From, whole.To, from), Vector2.Lerp(whole.From, whole.To, to), Color,
                    Vector2.Lerp(whole.UvFrom, whole.UvTo, from), Vector2.Lerp(whole.UvFrom, whole.UvTo, to));
            }
        }

        // Positions reach the shader in the canvas's space, but the forces are given in the image's own.
        foreach (ref UiVertex vertex in mesh.Vertices)
            vertex.Uv1 = new Vector2(vertex.Position.X, vertex.Position.Y);
    }
}
