using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Replaces the mesh of a glow's image by one square for each glyph, which shows that character's cell of the atlas.</summary>
public sealed class UITextSoftGlowMeshModifier : MeshEffect
{
    private Image? _image;

    /// <summary>One for each character of the text.</summary>
    public List<GlowImageFactory.GlowFontAtlasItem>? Quads { get; set; }

    public Texture? MainTexture { get; set; }

    public Text? SourceText { get; set; }

    public UITextSoftGlow? SourceGlow { get; set; }

    public override void Modify(MeshBuilder mesh) => ModifyMesh(mesh);

    public void ModifyMesh(MeshBuilder mesh)
    {
        if (!IsLive)
            return;

        mesh.Clear();
        if (_image == null)
            _image = this.Get<Image>();
        if (_image == null || Quads is null || SourceGlow == null)
            return;

        List<Rect> glyphs = SourceGlow.CharRectListCache;
        for (int i = 0; i < Math.Min(glyphs.Count, Quads.Count); i++)
        {
            if (Quads[i] is { uniScale: > 0, mainTexture: { } atlas } item && glyphs[i] is { Width: > 0, Height: > 0 })
                AddCell(mesh, glyphs[i], item, atlas);
        }

        // Another text may have made the atlas grow since this one was built.
        _image.Material?.SetTexture(GlowImageFactory.AtlasProperty, MainTexture);
    }

    private void AddCell(MeshBuilder mesh, Rect glyph, GlowImageFactory.GlowFontAtlasItem item, Texture atlas)
    {
        float side = Math.Max(glyph.Width, glyph.Height) / item.uniScale;
        Vector2 corner = glyph.Center - side * item.charPosCenterOffset;
        Vector2 uvMin = item.xy * atlas.TexelSize;
        Vector2 uvMax = (item.xy + item.wh) * atlas.TexelSize;
        VariantImageUtils.AddQuad(mesh, corner, corner + new Vector2(side), _image!.Color, uvMin, uvMax);
        MainTexture = atlas;
    }
}
