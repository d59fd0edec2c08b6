using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Cuts the image beside it to a circle.</summary>
public sealed class CircleImage : Component, IImageSpriteChangeTrigger
{
    [Authored]
    private bool _useEnginePackMode;

    [Authored]
    private bool _isGrey;

    private Image? _image;
    private Material? _material;

    /// <summary>1 touches the edges of the sprite.</summary>
    [Authored("_circlePercent")]
    public float Radius { get; set; } = 1;

    public override void Created()
    {
        _image = this.Get<Image>();
        RefreshImageShader();
    }

    public override void Enabled() => RefreshImageShader();

    public override void Destroying() => (_image, _material) = (null, null);

    public void OnSpriteChanged() => RefreshImageShader();

    /// <summary>Gives the image a fresh material that fits its present sprite.</summary>
    public void RefreshImageShader()
    {
        if (_image == null || _image.Sprite == null)
            return;

        Rect area = VariantImageUtils.GetSpriteUVs(_image.Sprite, _useEnginePackMode);
        _image.Material = _material = UiShaders.NewMaterial(UiShaders.Circle).WithGrey(_isGrey);
        _material.SetFloat("_Radius", Radius);
        _material.SetAtlasUv(area);
    }

    public void Clear()
    {
        _material = null;
        _isGrey = false;
        if (_image != null)
            (_image.Material, _image.Sprite) = (null, null);
    }

    /// <summary>Also puts its material back: greying a tree gives every image in it another one.</summary>
    public void SwitchGrayStatus(bool gray)
    {
        _isGrey = gray;
        if (_image != null && _material != null)
            _image.Material = _material.WithGrey(gray);
    }

    /// <summary>Tells it whether its sprites are packed in an atlas. That counts from the next refresh.</summary>
    public void SetCheck(bool flag) => _useEnginePackMode = flag;
}
