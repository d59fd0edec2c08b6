using Engine.Scene;
using Engine.UI;

/// <summary>Keeps the tiled image beside it a whole number of dashes long, in the middle of a parent whose width it follows.</summary>
public sealed class DashLineFixedWidth : Component
{
    private RectTransform? rectTransform;
    private float offsetWidth, imageWidth, width;

    public override void FirstFrame()
    {
        if (this.Get<Image>() is not { Sprite: { } dash } image)
            return;

        rectTransform = image.RectTransform;
        offsetWidth = rectTransform.OffsetMin.X - rectTransform.OffsetMax.X;
        imageWidth = dash.Rect.Width / image.PixelsPerUnit;
    }

    public override void EachFrame() => OnWidthChanged();

    public void OnWidthChanged()
    {
        if (rectTransform?.Parent is not RectTransform parent || parent.Rect.Width == width)
            return;

        width = parent.Rect.Width;
        float inset = (width - MathF.Ceiling((width - offsetWidth) / imageWidth) * imageWidth) / 2;
        rectTransform.OffsetMin = rectTransform.OffsetMin with { X = inset };
        rectTransform.OffsetMax = rectTransform.OffsetMax with { X = -inset };
    }
}
