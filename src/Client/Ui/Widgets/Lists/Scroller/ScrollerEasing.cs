using Engine.Tweening;
using static TidalScroller;

/// <summary>The curves of a scroller's jumps. They are the tweens' eases in another order, and two of their own.</summary>
public static class ScrollerEasing
{
    private const float InOutOvershoot = 1.70158f * 1.525f;

    private static readonly Ease[] Families =
    [
        Ease.InQuad, Ease.InCubic, Ease.InQuart, Ease.InQuint, Ease.InSine,
        Ease.InExpo, Ease.InCirc, Ease.InBounce, Ease.InBack, Ease.InElastic,
    ];

    /// <summary>The share of the way covered at a share of the time.</summary>
    public static float Evaluate(TweenType type, float t)
    {
        int number = type - TweenType.easeInQuad;
        return type switch
        {
            TweenType.immediate => 1,
            TweenType.linear => Math.Clamp(t, 0, 1),
            TweenType.spring => Spring(Math.Clamp(t, 0, 1)),
            TweenType.easeInOutBack => t < 0.5f ? Back(2 * t) / 2 : 1 - Back(2 - 2 * t) / 2,
            _ => (Families[number / 3] + number % 3).Evaluate(t),
        };
    }

    private static float Spring(float t) =>
        (MathF.Sin(t * MathF.PI * (0.2f + 2.5f * t * t * t)) * MathF.Pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t));

    private static float Back(float t) => t * t * ((InOutOvershoot + 1) * t - InOutOvershoot);
}
