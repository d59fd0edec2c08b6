using Engine;
using Engine.Graphics;
using Engine.UI;

/// <summary>Draws a texture that holds a picture's colour in its left or upper part and its alpha in the other.</summary>
public sealed class AlphaCombinedImage : RawImage
{
    private Material? s_alphaMatVertical;
    private Material? s_alphaMatHorizontal;

    [Authored]
    private bool _isGrey;

    [Authored("_vertical")]
    public bool IsVertical { get; set; }

    /// <summary>Between the two parts. It is read when the image is first drawn.</summary>
    [Authored("_marginPixels")]
    public float MarginPixels { get; set; }

    /// <summary>Takes the place of the materials that the image would make.</summary>
    [Authored("_predefMaterial")]
    public Material? PredefinedMaterial { get; set; }

    public Material materialForRendering => AfterModifiers(
        PredefinedMaterial != null ? PredefinedMaterial
        : IsVertical ? s_alphaMatVertical ??= NewMaterial(UiShaders.CombinedVertical)
        : s_alphaMatHorizontal ??= NewMaterial(UiShaders.CombinedHorizontal));

    public override Material RenderMaterial => materialForRendering;

    public void SwitchGrayStatus(bool gray)
    {
        _isGrey = gray;
        materialForRendering.WithGrey(gray);
    }

    private Material NewMaterial(string shader)
    {
        Material material = UiShaders.NewMaterial(shader).WithGrey(_isGrey);
        material.SetFloat("_MarginPixels", MarginPixels);
        return material;
    }
}
