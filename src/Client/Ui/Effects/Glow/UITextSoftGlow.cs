using System.Collections;
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// A soft light around the glyphs of the text beside it. An image that lies below the text, in the same place, draws it once a
/// <see cref="GlowImageFactory"/> exists.
/// </summary>
public sealed class UITextSoftGlow : MeshEffect
{
    private const int CornersOfGlyph = 6;

    /// <summary>Where the light begins to fade and where it is gone: 0 is the glyph's edge, 1 about the font's size away.</summary>
    [Authored]
    internal float _GlowStart, _GlowEnd = 0.1f;

    /// <summary>1 leaves the glyphs' own shapes out of the light.</summary>
    [Authored]
    internal int _Obstruct;

    [Authored]
    internal Color _GlowColor = new(202 / 255f, 0, 12 / 255f);

    [Authored]
    internal Image? _targetImage;

    private Text? _text;
    private string? _currentText;
    private bool _needRefresh = true;

    /// <summary>One rectangle for each quad of the text's last mesh.</summary>
    public List<Rect> CharRectListCache { get; } = [];

    public override void Enabled()
    {
        if (_text == null)
            _text = this.Get<Text>();
        _needRefresh = true;
        base.Enabled();
    }

    public override void EachFrame() => NoticeContent();

    public override void Destroying()
    {
        if (_text is not null)
            GlowImageFactory.GetInstance()?.UnRegisterTextComponent(_text);
        _text = null;
        CharRectListCache.Clear();
    }

    public override void Modify(MeshBuilder mesh) => ModifyMesh(mesh);

    public void ModifyMesh(MeshBuilder mesh)
    {
        CharRectListCache.Clear();
        for (int first = 0; first + CornersOfGlyph <= mesh.Indices.Length; first += CornersOfGlyph)
        {
            Vector2 corner = mesh[mesh.Indices[first]].Position.To2D();
            Vector2 opposite = mesh[mesh.Indices[first + 2]].Position.To2D();
            CharRectListCache.Add(Rect.FromCorners(Vector2.Min(corner, opposite), Vector2.Max(corner, opposite)));
        }

        NoticeContent();
        if (_targetImage == null)
            return;
        if (_needRefresh)
            RunRoutine(RebuildSoftGlow());
        else
            _targetImage.MarkVertices();
        _needRefresh = false;
    }

    public IEnumerator RebuildSoftGlow()
    {
        do
            yield return null;
        while (GlowImageFactory.GetInstance() is null);

        if (_targetImage == null)
            yield break;
        yield return GlowImageFactory.GetInstance()!.BuildTextGlow(_text, _targetImage, this);
        ResetMaterial();
        _targetImage.MarkAll();
    }

    public void ResetMaterial()
    {
        if (_targetImage.LiveMaterial() is not { } material)
            return;

        material.SetFloat(nameof(_GlowStart), _GlowStart);
        material.SetFloat(nameof(_GlowEnd), _GlowEnd);
        material.SetFloat(nameof(_Obstruct), _Obstruct);
        _targetImage!.Color = _GlowColor;
    }

    private void NoticeContent()
    {
        if (_text == null || _text.Content == _currentText)
            return;

        _currentText = _text.Content;
        _needRefresh = true;
    }
}
