using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Keeps place, size and turn of the light that the material of the image beside it adds, so that clips can move it.</summary>
public sealed class CustomAdditiveMaskParamHelper : Component
{
    private static readonly PropertyId ScaleOffset = "_ScaleOffset", Rotation = "_Rotation";

    [Authored]
    internal float _maskScaleX = 1, _maskScaleY = 1, _maskOffsetX, _maskOffsetY;

    /// <summary>In degrees.</summary>
    [Authored]
    internal float _rotation;

    private Image? _image;

    public override void Created() => _image = this.Get<Image>();

    public override void Enabled() => RefreshImageShader();

    public override void EachFrame() => RefreshImageShader();

    public void RefreshImageShader()
    {
        if (_image.LiveMaterial() is not { } material || _image!.Sprite == null)
            return;

        material.SetVector(ScaleOffset, new Vector4(_maskScaleX, _maskScaleY, _maskOffsetX, _maskOffsetY));
        material.SetFloat(Rotation, _rotation);
    }
}
