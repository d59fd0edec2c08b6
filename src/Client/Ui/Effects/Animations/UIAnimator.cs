/*
 * Watches the keyboard in EachFrame and, on the key, builds one TweenSequence from the authored
 * entries. TweenOf makes a tween for each entry and target, and Play gives it its ease and delay.
 */
using Engine.Input;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>A designer's preview: the key P plays its authored tweens side by side, staggered by their delays.</summary>
public sealed class UIAnimator : Component
{
    public AnimatorProperty[]? animatorPropertys;

    public override void EachFrame()
    {
        if (Keys.WentDown(Key.P))
            Play();
    }

    private void Play()
    {
        var sequence = new TweenSequence();
        foreach (AnimatorProperty entry in animatorPropertys ?? [])
        {
            foreach (Transform? target in entry.target ?? [])
            {
                // Passes over empty places in the target list and targets for which TweenOf has no
                // tween.
                if (target == null || TweenOf(entry, target) is not { } tween)
                    continue;
                tween = entry.animatorCurveType == AnimatorCurveType.KeyedCurve
                    ? tween.Ease(entry.animatorCurve)
                    : tween.Ease(entry.animatorEaseType);
                // All go in at time 0 and only the delay sets them apart: with a length of 1,
                // delays of 0 and 0.5 run from 0 to 1 and from 0.5 to 1.5.
                sequence.Insert(0, tween.Delay(entry.startAnimatorDelayTime));
            }
        }
    }

    /// <summary>
    /// Alpha prefers a CanvasGroup and falls back to a Graphic; with neither, or with an unknown
    /// type, the answer is null.
    /// </summary>
    private static Tween? TweenOf(in AnimatorProperty entry, Transform target) => entry.animatorType switch
    {
        AnimatorType.Position => target.TweenLocalPosition(entry.animatorMoveEndValue, entry.animatorTime),
        AnimatorType.Scale => target.TweenScale(entry.animatorScaleEndValue, entry.animatorTime),
        AnimatorType.Rotation => target.TweenRotation(entry.animatorRotationEndValue, entry.animatorTime),
        AnimatorType.Alpha => target.Get<CanvasGroup>()?.TweenAlpha(entry.animatorAlphaEndValue, entry.animatorTime)
            ?? target.Get<Graphic>()?.TweenAlpha(entry.animatorAlphaEndValue, entry.animatorTime),
        _ => null,
    };
}
