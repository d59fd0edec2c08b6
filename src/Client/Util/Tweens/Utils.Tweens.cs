using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

// One-call scales, values and small effects, and the ways to stop tweens.
public static partial class Utils
{
    /// <summary>The rise of the one floating number.</summary>
    public static Tween? tweener;

    /// <summary>The timer that hides the floating number, or -1.</summary>
    public static int clockIndex = -1;

    public static void DOScale(SceneObject? go, Vector3 value, float time, Action? complete, int loopTime, int loopType, int easeType) =>
        PartOf<Transform>(go)?.TweenScale(value, time).Loops(loopTime, (LoopKind)loopType).Ease(easeType).OnComplete(() =>
        {
            complete?.Invoke();
            Tween.KillAllOn(go);
        });

    /// <summary>The bounce of a pressed button: to one scale and back to the other, each in <paramref name="time"/>.</summary>
    public static void TweenPressedScale(SceneObject? go, Vector3 normalScale, Vector3 scaleEnd, float time, Action? complete) =>
        PartOf<Transform>(go)?.TweenScale(scaleEnd, time)
            .OnComplete(() => go!.Transform.TweenScale(normalScale, time).OnComplete(complete));

    public static void DoScaleAndWaitFadeComplete(
        SceneObject? go, Vector3 value, float time, float delayTime, Action? delayCompleteCallBack, int easeType, Action? completeCallBack,
        int loopTime)
    {
        if (go == null)
            return;
        new TweenSequence()
            .AppendCall(delayCompleteCallBack)
            .Append(Shape(go.Transform.TweenScale(value, time), easeType, loopTime, null))
            .Delay(delayTime)
            .OnComplete(completeCallBack)
            .EndsWith(go);
    }

    public static void DOValue(
        float current, float endValue, float time, int loopTime, int easeType, Action? endComplete, Action<float>? updateCallBack) =>
        DOValueTweener(current, endValue, time, loopTime, easeType, endComplete, updateCallBack);

    public static Tween DOValueTweener(
        float current, float endValue, float time, int loopTime, int easeType, Action? endComplete, Action<float>? updateCallBack) =>
        Shape(Tween.Value(() => current, value => current = value, endValue, time), easeType, loopTime, endComplete)
            .OnUpdate(() => updateCallBack?.Invoke(current));

    public static void DOSliderValue(Slider go, float time, float endvalue, int easeType, int loopTime, Action? completeCallBack)
    {
        Tween.KillAllOn(go);
        Shape(go.TweenValue(endvalue, time), easeType, loopTime, completeCallBack);
    }

    /// <summary>Plays two tweens in turn, with a pause before them and one after each.</summary>
    public static TweenSequence TweenSequence(
        Tween? t1, Tween? t2, float t1WaitTime, float t2WaitTime, Action? tweenCallback, float interalDelay, int easeType, int loopTime)
    {
        var sequence = new TweenSequence().AppendPause(interalDelay).Append(t1).AppendPause(t1WaitTime).Append(t2).AppendPause(t2WaitTime);
        Shape(sequence, easeType, loopTime, tweenCallback);
        return sequence;
    }

    /// <summary>Lets the object's image breathe for ever between two alphas of white.</summary>
    public static TweenSequence Respiratoryeffect(SceneObject go, byte maxvalue, byte minvalue, float time)
    {
        Image image = go.Get<Image>()!;
        var pulse = new TweenSequence()
            .Append(image.TweenColor(Color.White.WithAlpha(minvalue / 255f), time))
            .Append(image.TweenColor(Color.White.WithAlpha(maxvalue / 255f), time));
        pulse.Loops(-1);
        return pulse;
    }

    /// <summary>Lets an object rise and hides it some time after. A new call leaves the object of the one before where it is.</summary>
    public static void FloatShow(Vector3 startPos, SceneObject go, float value, float duration, float delayTime, Action? callBack)
    {
        tweener?.Kill();
        if (clockIndex != -1)
            TimeClockManager.RemoveWait(clockIndex);

        go.Transform.LocalPosition = startPos;
        if (go.Transform is not RectTransform rect)
            return;
        tweener = rect.TweenAnchoredPosition(TweenAxis.Y, value, duration).OnComplete(() =>
        {
            // The callback may show the next number, which takes this timer away.
            clockIndex = TimeClockManager.AddWait(delayTime, Hide);
            callBack?.Invoke();
        });

        void Hide()
        {
            tweener?.Kill();
            if (go == null)
                return;
            go.Active = false;
            go.Transform.LocalPosition = startPos;
        }
    }

    /// <summary>Kills the tweens that bear the object itself as their id; those of its transform and graphics go on.</summary>
    public static void DoKillAnima(SceneObject? target) => Tween.KillAllOn(target);

    public static void StopTweenObj(SceneObject? go) => Tween.KillAllOn(PartOf<Image>(go));

    public static void DoKillRectTransform(RectTransform? rect) => Tween.KillAllOn(rect);

    [return: NotNullIfNotNull(nameof(tween))]
    private static Tween? Shape(Tween? tween, int easeType, int loopTime, Action? complete) =>
        tween?.Loops(loopTime).Ease(easeType).OnComplete(complete);

    /// <summary>A component of an object that may be missing or destroyed.</summary>
    private static T? PartOf<T>(SceneObject? owner) where T : Component => owner == null ? null : owner.Get<T>();
}
