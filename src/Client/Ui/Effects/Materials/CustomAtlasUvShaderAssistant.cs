using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Tells the material of the image beside it where the sprite lies in its atlas.</summary>
public sealed class CustomAtlasUvShaderAssistant : Component
{
    [Authored]
    private bool _useEnginePackMode;
    private Image? _image;

    public override void Created()
    {
        _image = this.Get<Image>();
        RefreshImageShader();
    }

    public override void Enabled() => RefreshImageShader();

    public void RefreshImageShader()
    {
        if (_image != null && _image.Sprite is { } sprite)
            _image.Material?.SetAtlasUv(VariantImageUtils.GetSpriteUVs(sprite, _useEnginePackMode));
    }

    /// <summary>Counts from the next refresh.</summary>
    public void SetEnginePackMode(bool usePackMode) => _useEnginePackMode = usePackMode;

    public void SwitchGrayStatus(bool gray) => _image.LiveMaterial()?.WithGrey(gray);

    public void Clear()
    {
        _image?.Material = null;
        _image?.Sprite = null;
    }
}
