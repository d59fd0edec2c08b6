using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Tells the material of the image beside it how its sprite is sliced, for shaders that stretch the nine cells themselves.
/// </summary>
public sealed class LayerEffect : Component
{
    private Image? imageMain;

    // Edges as (left, bottom, right, top): of the sprite in its texture, and of the image in shares of itself. "I" is inside the borders.
    private Vector4 centerTextureRectSrc, centerTextureRectSrcI, centerTextureRectTar, centerTextureRectTarI;
    private Vector4 posCenter;

    public override void Enabled() => RecalculateSize();

    public override void SizeChanged() => RecalculateSize();

    public void RecalculateSize()
    {
        imageMain = this.Get<Image>();
        if (imageMain != null && imageMain.Sprite is { } sprite)
        {
            Rect pixels = sprite.PackedRect;
            Rect rect = imageMain.RectTransform.Rect;
            Vector4 inwards = sprite.Border * new Vector4(1, 1, -1, -1);
            Vector4 texel = ForBothCorners(sprite.Texture.TexelSize);
            centerTextureRectSrc = new Vector4(pixels.XMin, pixels.YMin, pixels.XMax, pixels.YMax) * texel;
            centerTextureRectSrcI = centerTextureRectSrc + inwards * texel;
            centerTextureRectTar = new Vector4(0, 0, 1, 1);
            centerTextureRectTarI = centerTextureRectTar + inwards / imageMain.PixelsPerUnit / ForBothCorners(rect.Size);
            posCenter = new Vector4(rect.Center, rect.Width / pixels.Width, rect.Height / pixels.Height);
        }
        DoUpdateMat();
    }

    public void DoUpdateMat()
    {
        if (imageMain.LiveMaterial() is not { } material)
            return;

        material.SetVector("_UvSrcI", centerTextureRectSrcI);
        material.SetVector("_UvTarI", centerTextureRectTarI);
        material.SetVector("_UvSrc", centerTextureRectSrc);
        material.SetVector("_UvTar", centerTextureRectTar);
        material.SetVector("_PosCenter", posCenter);
    }

    private static Vector4 ForBothCorners(Vector2 size) => new(size, size.X, size.Y);
}
