/*
 * Show sets the number, its colour and the final width at once, and Grow, called after it, plays
 * the same width again from zero.
 */
using Engine.Tweening;

/// <summary>A number above a bar. The highest of a column is lit.</summary>
public sealed class StatBarPart : Part
{
    private const float GrowSeconds = 0.5f;

    private static readonly Color Highest = Color.FromRgb(0xFFDD94), Some = Color.FromRgb(0xFFF4D6), Nothing = Color.FromRgb(0x9DB2CE);

    public required Text amount;
    public required RectTransform fill;

    private float _share;

    public void Show(ulong value, ulong highest)
    {
        amount.Content = Localized.Number((long)value);
        // Zero is tested first, so that 0 in a column of zeros is not lit as the highest.
        amount.Color = value == 0 ? Nothing : value == highest ? Highest : Some;
        // Also avoids 0 / 0; 30 of 120 gives 0.25.
        _share = value == 0 ? 0 : (float)value / highest;
        FillTo(_share);
    }

    public void Grow(float delay)
    {
        // Emptied now, because the tween waits for its delay and the full bar would show until
        // then.
        FillTo(0);
        Tween.Value(() => 0f, FillTo, _share, GrowSeconds).Ease(Ease.OutCubic).Delay(delay);
    }

    private void FillTo(float share)
    {
        if (fill == null)
            return;

        fill.Owner.Active = share > 0;
        fill.AnchorMax = new Vector2(share, 1);
    }
}
