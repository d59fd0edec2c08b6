using System.Numerics;
using Engine.Scene;

/// <summary>The bar of a warrior's HP or shield.</summary>
public sealed class BattleRecordWarriorBlood : Component
{
    /// <summary>How far the marker travels from empty to full, about the middle of its parent.</summary>
    public const float MarkerTravel = 70;

    public UIFillSlicedImage? bloodSliceImage;

    /// <summary>Marks the end of the fill while the bar is not full.</summary>
    public RectTransform? bloodHintRect;

    public void RefreshHpUI(int total, int current)
    {
        if (bloodSliceImage == null)
            return;

        float ratio = total == 0 ? 0 : (float)current / total;
        RefreshValue(ratio);
        if (bloodHintRect == null)
            return;
        bloodHintRect.AnchoredPosition = new Vector2((ratio - 0.5f) * MarkerTravel, 0);
        bloodHintRect.Owner.Active = total != 0 && ratio < 1;
    }

    public void RefreshValue(float value)
    {
        if (bloodSliceImage != null)
            bloodSliceImage.sliceFillAmount = value;
    }
}
