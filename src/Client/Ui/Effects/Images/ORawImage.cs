using Engine;
using Engine.Graphics;
using Engine.UI;

/// <summary>A raw image with a grey switch, whose alpha may lie in a texture of its own.</summary>
public class ORawImage : RawImage
{
    private Material? _alphaMat;

    [Authored("_alphaTexture")]
    public Texture? SeparateAlpha
    {
        get;
        set
        {
            field = value;
            MarkMaterial();
        }
    }

    [Authored("_grey")]
    public bool StartsGrey { get; set; }

    /// <summary>Without an alpha texture it is drawn as any raw image, unless it is grey and has no material of its own.</summary>
    public Material materialForRendering =>
        AlphaTexture is not null || (IsGrey && AssignedMaterial is null) ? AfterModifiers(AlphaMaterial) : base.RenderMaterial;

    public override Material RenderMaterial => materialForRendering;

    protected override Texture? AlphaTexture => SeparateAlpha.OrNull();

    private Material AlphaMaterial => _alphaMat ??= UiShaders.NewMaterial(UiShaders.DefaultAlpha).WithGrey(StartsGrey);

    private bool IsGrey => _alphaMat?.IsGrey() ?? StartsGrey;

    public override void Destroying() => (_alphaMat, SeparateAlpha) = (null, null);

    public void SwitchGrayStatus(bool gray)
    {
        AlphaMaterial.WithGrey(gray);
        MarkMaterial();
    }
}
