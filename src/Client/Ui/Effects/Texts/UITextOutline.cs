using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Outlines the text beside it in one pass: each glyph's quad grows by the width, and the shader looks around within the glyph's own
/// part of the font texture. Outlines of equal colour and width share one material, so their texts draw together.
/// </summary>
public sealed class UITextOutline : MeshEffect
{
    private const int MostSamples = 12;
    private const int BothExtraChannels = 3;

    private static readonly Dictionary<long, Material> s_sharedMatCache = [];

    [Authored]
    internal Color _outlineColor = Color.Black;

    [Authored]
    internal float _outlineWidth;

    /// <summary>A material that the template gives is used as it is.</summary>
    [Authored]
    internal Material? _sharedMaterial;

    private Material? _cachedMaterial;
    private int _sampleTimes;
    private Text? _textComponent;

    public float OutlineWidth
    {
        get => _outlineWidth;
        set
        {
            _outlineWidth = value;
            RefreshOutlineWidth(forceReset: true);
        }
    }

    private bool _useSharedMaterial => _sharedMaterial != null;

    public override void Created() => RefreshOutlineWidth(forceReset: true);

    public override void Enabled() => RefreshOutlineWidth(forceReset: true);

    public override void Destroying()
    {
        _sharedMaterial = null;
        _textComponent = null;
    }

    public void RefreshOutlineWidth(bool forceReset)
    {
        if (_textComponent == null)
            _textComponent = this.Get<Text>();
        if (_textComponent == null)
            return;

        CheckTexCoordChannel();
        if (forceReset || _sampleTimes == 0)
            _sampleTimes = (int)Math.Min(MostSamples, 4 * MathF.Ceiling(_outlineWidth * _outlineWidth / 4));
        _cachedMaterial = _useSharedMaterial ? null : FindOrMakeMaterial();
        RefreshGraphic();
    }

    public void CheckTexCoordChannel()
    {
        if (Graphic?.Canvas is { } canvas && (canvas.ExtraChannels & BothExtraChannels) == 0)
            canvas.ExtraChannels |= BothExtraChannels;
    }

    public override void Modify(MeshBuilder mesh) => ModifyMesh(mesh);

    public void ModifyMesh(MeshBuilder mesh)
    {
        if (IsLive)
            Triangles.Reshape(mesh, this, static (outline, corners) => outline.Enlarge(corners));
    }

    private static long ComposeMatKey(Color color, float outlineWidth, int sampleTimes) =>
        (long)(color.A * 255) | (long)(color.B * 255) << 8 | (long)(color.G * 255) << 16 | (long)(color.R * 255) << 24
        | (long)(outlineWidth * 1000) << 32 | (long)sampleTimes << 56;

    /// <summary>Moves a corner outwards, and its texture coordinates by as much, so that the glyph keeps its size and place.</summary>
    private static UiVertex ResetPosAndUV(
        UiVertex vertex, float width, Vector2 center, Vector2 edgeX, Vector2 edgeY, Vector2 stepX, Vector2 stepY, Rect glyph)
    {
        float dx = vertex.Position.X > center.X ? width : -width;
        float dy = vertex.Position.Y > center.Y ? width : -width;
        vertex.Position += new Vector3(dx, dy, 0);
        vertex.Uv0 += stepX / edgeX.Length() * (edgeX.X > 0 ? dx : -dx);
        vertex.Uv0 += stepY / edgeY.Length() * (edgeY.Y > 0 ? dy : -dy);
        vertex.Uv1 = glyph.Min;
        vertex.Uv2 = glyph.Max;
        return vertex;
    }

    /// <summary>A cached material is never written again: other texts rely on its values.</summary>
    private Material? FindOrMakeMaterial()
    {
        long key = ComposeMatKey(_outlineColor, _outlineWidth, _sampleTimes);
        if (s_sharedMatCache.TryGetValue(key, out Material? known) && known != null)
            return known;
        if (Shader.Find(UiShaders.TextOutline + _sampleTimes) is not { } shader)
            return null;

        var material = new Material(shader);
        material.SetColor("_OutlineColor", _outlineColor);
        material.SetFloat("_OutlineWidth", _outlineWidth);
        s_sharedMatCache[key] = material;
        return material;
    }

    private void RefreshGraphic()
    {
        Material? material = _useSharedMaterial ? _sharedMaterial : _cachedMaterial;
        _textComponent!.Material = material;
        _textComponent.MarkVertices();
        if (_textComponent is OText own)
            own.OverrideMaterial = material;
    }

    private void Enlarge(Span<UiVertex> corners)
    {
        UiVertex a = corners[0];
        UiVertex b = corners[1];
        UiVertex c = corners[2];
        Vector2 edgeX = (b.Position - a.Position).To2D();
        Vector2 edgeY = (c.Position - b.Position).To2D();

        // Blanks and mark-up have quads without size, and nothing to outline.
        if (edgeX == Vector2.Zero || edgeY == Vector2.Zero)
            return;

        Vector2 center = (a.Position + c.Position).To2D() / 2;
        Rect glyph = Rect.FromCorners(Vector2.Min(a.Uv0, c.Uv0), Vector2.Max(a.Uv0, c.Uv0));
        foreach (ref UiVertex corner in corners)
            corner = ResetPosAndUV(corner, _outlineWidth, center, edgeX, edgeY, b.Uv0 - a.Uv0, c.Uv0 - b.Uv0, glyph);
    }
}
