/*
 * Starts alpha fades on graphics and canvas groups from a single call. Most forms look up the
 * component with PartOf, start its alpha tween and let Shape add loops, ease and callback. Where
 * PartOf finds nothing, no tween starts and the completion callback does not run, so nothing vital
 * should wait on it. The last three methods set the alpha at once instead.
 */
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

// One-call fades of graphics and groups.
public static partial class Utils
{
    /// <summary>
    /// Differs from the overload below only in argument order and in giving no tween back.
    /// </summary>
    public static void DOFadeToObject(SceneObject? obj, float endvalue, float time, int easeType, int loopTime, Action? completeCallBack) =>
        DOFadeToObject(obj, endvalue, time, completeCallBack, easeType, loopTime);

    /// <summary>Fades the object's first graphic; answers null when it has none.</summary>
    public static Tween? DOFadeToObject(SceneObject? obj, float endvalue, float time, Action? tweenCallBack, int easeType, int loopTime) =>
        Shape(PartOf<Graphic>(obj)?.TweenAlpha(endvalue, time), easeType, loopTime, tweenCallBack);

    /// <summary>
    /// Looks for a Graphic like DOFadeToObject, with no lookup of its own.
    /// </summary>
    public static void DOFadeToSpine(SceneObject? obj, float endvalue, float time, int easeType, int loopTime, Action? completeCallBack) =>
        DOFadeToObject(obj, endvalue, time, completeCallBack, easeType, loopTime);

    /// <summary>
    /// The image must exist: unlike the object forms, this one has no check for null.
    /// </summary>
    public static void DOFadeToImage(Image icon, float endvalue, float time, int easeType, int loopTime, Action? completeCallBack) =>
        Shape(icon.TweenAlpha(endvalue, time), easeType, loopTime, completeCallBack);

    public static void DOFadeToText(Text txt, float endvalue, float time, int easeType, int loopTime, Action? completeCallBack) =>
        Shape(txt.TweenAlpha(endvalue, time), easeType, loopTime, completeCallBack);

    public static void DOFadeToCanvasGroup(
        CanvasGroup? canvasGroup, float endvalue, float time, int easeType, int loopTime, Action? completeCallBack)
    {
        if (canvasGroup != null)
            Shape(canvasGroup.TweenAlpha(endvalue, time), easeType, loopTime, completeCallBack);
    }

    public static void DOFadeToCanvasGroup(
        SceneObject? canvasGroup, float endvalue, float time, int easeType, int loopTime, Action? completeCallBack) =>
        DOFadeToCanvasGroup(PartOf<CanvasGroup>(canvasGroup), endvalue, time, easeType, loopTime, completeCallBack);

    /// <summary>
    /// Bypasses Shape: ease, loop count and callback go straight to the component's own DoFade.
    /// </summary>
    public static void DOFadeToOCanvasGroup(
        SceneObject? obj, float endvalue, float time, Action? tweenCallBack, int easeType, int loopTime) =>
        PartOf<OCanvasGroup>(obj)?.DoFade(endvalue, time, easeType, tweenCallBack, loopTime);

    /// <summary>Fades a group as a free value, always once and with a sine ease, whatever the arguments say.</summary>
    public static void TweenCanvasGroupMove(
        CanvasGroup rectTrans, float value, float time, int loopTime, int easeType, Action? onMoveComplete) =>
        Tween.Value(() => rectTrans.Alpha, alpha => rectTrans.Alpha = alpha, value, time)
            .EndsWith(rectTrans).Ease(Ease.InOutSine).OnComplete(onMoveComplete);

    /// <summary>
    /// Plays once, without a callback. The Transform and SceneObject overloads below both end here,
    /// after finding the group.
    /// </summary>
    public static void DofadeCanvasgroup(float endValue, float time, CanvasGroup? group, int easeType) =>
        DOFadeToCanvasGroup(group, endValue, time, easeType, 1, null);

    public static void DofadeCanvasgroup(float endValue, float time, Transform? group, int easeType) =>
        DofadeCanvasgroup(endValue, time, group?.Owner, easeType);

    public static void DofadeCanvasgroup(float endValue, float time, SceneObject? group, int easeType) =>
        DofadeCanvasgroup(endValue, time, PartOf<CanvasGroup>(group), easeType);

    /// <summary>Fades the object's canvas group, or else its first graphic, in; holds it; fades it out.</summary>
    public static void DoFadeWaitAndOut(
        SceneObject? obj, float delay, float fadeInTime, float fadeInValue, float fadeInWaitTime, float fadeOutTime, float fadeOutValue,
        Action? completeCallBack)
    {
        // The first fade doubles as the test for something to fade; without it nothing is
        // scheduled and the callback stays silent. With delay 1, fade in 0.5, hold 2 and fade out
        // 0.5, the sequence lasts 4 seconds.
        if (Fade(fadeInValue, fadeInTime) is not { } fadeIn)
            return;
        new TweenSequence()
            .AppendPause(delay).Append(fadeIn).AppendPause(fadeInWaitTime).Append(Fade(fadeOutValue, fadeOutTime))
            .OnComplete(completeCallBack)
            .EndsWith(obj!);

        // The graphic is tried only when there is no canvas group. Both calls run before the
        // sequence plays, so fade-in and fade-out pick the same component.
        Tween? Fade(float to, float seconds) =>
            PartOf<CanvasGroup>(obj)?.TweenAlpha(to, seconds) ?? PartOf<Graphic>(obj)?.TweenAlpha(to, seconds);
    }

    /// <summary>
    /// Sets the value directly and kills no fade already running on the group.
    /// </summary>
    public static void SetToCanvasGroup(SceneObject? canvasGroup, float endvalue) => PartOf<CanvasGroup>(canvasGroup)?.Alpha = endvalue;

    public static void ResetGroupAlpha(SceneObject? obj, float alpha) => SetToCanvasGroup(obj, alpha);

    public static void ResetOCanvasGroupAlpha(SceneObject? obj, float alpha) => PartOf<OCanvasGroup>(obj)?.alpha = alpha;
}
