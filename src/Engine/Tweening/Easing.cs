namespace Engine.Tweening;

/// <summary>The shapes of the eases.</summary>
public static class Easing
{
    private const int FlashLegs = 5;

    private enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce }

    /// <summary>The share of the way covered at a share of the time; exactly 0 at the start and 1 at the end.</summary>
    public static float Evaluate(this Ease ease, float t)
    {
        if (t <= 0 || t >= 1)
            return Math.Clamp(t, 0, 1);

        return ease switch
        {
            Ease.Linear => t,
            >= Ease.InSine and <= Ease.InOutBounce => Shape((Family)((ease - Ease.InSine) / 3), (ease - Ease.InSine) % 3, t),
            Ease.Flash => Flash(Ease.Linear, t),
            >= Ease.InFlash and <= Ease.InOutFlash => Flash(Ease.InQuad + (ease - Ease.InFlash), t),
            _ => Ease.OutQuad.Evaluate(t),
        };
    }

    // Each family comes as in, out and in-out; the last two are the first one mirrored.
    private static float Shape(Family family, int form, float t) => form switch
    {
        0 => In(family, t),
        1 => 1 - In(family, 1 - t),
        _ => t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2,
    };

    private static float In(Family family, float t) => family switch
    {
        Family.Sine => 1 - MathF.Cos(t * MathF.PI / 2),
        Family.Quad => t * t,
        Family.Cubic => t * t * t,
        Family.Quart => t * t * t * t,
        Family.Quint => t * t * t * t * t,
        Family.Expo => float.Exp2(10 * (t - 1)),
        Family.Circ => 1 - MathF.Sqrt(1 - t * t),
        Family.Elastic => float.Exp2(10 * (t - 1)) * MathF.Cos((t - 1) * MathF.Tau / 0.3f),
        Family.Back => t * t * (2.70158f * t - 1.70158f),
        _ => 1 - Bounces(1 - t),
    };

    // A fall and three rebounds, each a quarter as high as the one before.
    private static float Bounces(float t)
    {
        float x = t * 2.75f;
        var (peakAt, peak) = x switch { < 1 => (0f, 0f), < 2 => (1.5f, 0.75f), < 2.5f => (2.25f, 0.9375f), _ => (2.625f, 0.984375f) };
        return peak + (x - peakAt) * (x - peakAt);
    }

    private static float Flash(Ease inLeg, float t)
    {
        int leg = (int)(t * FlashLegs);
        float share = inLeg.Evaluate(t * FlashLegs - leg);
        return leg % 2 == 0 ? share : 1 - share;
    }
}
