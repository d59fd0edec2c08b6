using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Tweening;
using Engine.UI;

// Ready-made motions. Each answers at once and calls back at its end.
public static partial class UIUtils
{
    private const float JumpHeight = 20;

    /// <summary>The property that is animated.</summary>
    public enum DoAnimationType
    {
        Scale,
        Postion,
    }

    /// <summary>The axes that take part.</summary>
    public enum DoAnimationAxisType
    {
        x,
        y,
        z,
    }

    /// <summary>How a repetition goes on from the one before.</summary>
    public enum DoAnimationLoopType
    {
        Restart,
        Incremental,
        Yoyo,
    }

    public static void FadeSkeletonGraphic(SceneObject? obj, float endValue, float fadeTime, int easeType, Action? callback) =>
        Find<SkeletonGraphic>(obj)?.TweenAlpha(endValue, fadeTime).Ease(easeType).OnComplete(callback);

    /// <summary>Takes the place of the target's other tweens. Scaling begins at 1; a loop count of -1 never ends.</summary>
    public static void DoUIAnimation(
        Transform? target, Vector3 targetVec3, float time, DoAnimationType type, bool isLocal, Action? callback,
        int loop = 1, DoAnimationLoopType loopType = DoAnimationLoopType.Restart)
    {
        if (target == null || !Prepare(target, type))
            return;

        Tween tween = type == DoAnimationType.Scale ? target.TweenScale(targetVec3, time)
            : isLocal ? target.TweenLocalPosition(targetVec3, time).Ease(Ease.Linear)
            : target.TweenPosition(targetVec3, time);
        tween.Loops(loop, KindOf(loopType)).OnComplete(callback);
    }

    /// <summary>The same along one axis, and always at an even speed.</summary>
    public static void DoUIAnimation(
        Transform? target, DoAnimationAxisType axisType, float targetValue, float time, DoAnimationType type, bool isLocal,
        Action? callback, int loop = 1, DoAnimationLoopType loopType = DoAnimationLoopType.Restart)
    {
        if (target == null || !Prepare(target, type))
            return;

        TweenAxis axis = axisType switch { DoAnimationAxisType.x => TweenAxis.X, DoAnimationAxisType.y => TweenAxis.Y, _ => TweenAxis.Z };
        Tween tween = type == DoAnimationType.Scale ? target.TweenScale(axis, targetValue, time)
            : isLocal ? target.TweenLocalPosition(axis, targetValue, time)
            : target.TweenPosition(axis, targetValue, time);
        tween.Ease(Ease.Linear).Loops(loop, KindOf(loopType)).OnComplete(callback);
    }

    public static void DoUIAnimationKill(Transform? target) => Tween.KillAllOn(target);

    /// <summary>Slides the banner of a battle's result in, and calls back while it is still on its way.</summary>
    public static void DoBattleResultRewardOrTip(SceneObject? winOrFailBg, Vector3 winOrFailBgMoveEndPos, Action? complete)
    {
        if (Find<RectTransform>(winOrFailBg) is not { } banner)
            return;

        banner.TweenAnchoredPosition(winOrFailBgMoveEndPos.To2D(), 0.333f).Ease(Ease.OutQuart);
        Tween.After(0.188f, complete).EndsWith(banner);
    }

    /// <summary>Pops the object up from nothing to one scale, and lets it settle at another.</summary>
    public static void DoBattleResultRewardScale(SceneObject obj, float targetScale, float targetTime, float realScale, float realTime)
    {
        obj.Active = true;
        obj.Transform.LocalScale = Vector3.Zero;
        obj.Transform.TweenScale(new Vector3(targetScale), targetTime)
            .OnComplete(() => obj.Transform.TweenScale(new Vector3(realScale), realTime));
    }

    public static void DoJumpPosition(SceneObject obj, Vector3 endPos, float time, Action? omComplete)
    {
        Vector3 start = obj.Transform.LocalPosition, middle = (start + endPos) / 2;
        obj.Transform.TweenLocalPath([start, new Vector3(middle.X, middle.Y + JumpHeight, 0), endPos], time)
            .Ease(Ease.OutQuart).OnComplete(omComplete);
    }

    /// <summary>
    /// Shows each text on a copy of the template, its interval after the call. The end of the last in the array calls back.
    /// </summary>
    public static void DoTextActiveSequence(
        SceneObject targetTempleteObj, Transform? parent, Vector3[] targetLocalPositions, float[] durations, float[] intervals,
        string[] texts, Action? complete)
    {
        if (durations.Length != texts.Length || intervals.Length != texts.Length)
            return;

        foreach ((int i, string text) in texts.Index())
        {
            SceneObject? copy = null;
            Tween showing = new TweenSequence()
                .AppendPause(intervals[i])
                .AppendCall(() => copy = ShowCopy(targetTempleteObj, parent, targetLocalPositions[i], text))
                .AppendPause(durations[i])
                .AppendCall(() => EngineObject.Destroy(copy))
                .OnComplete(i == texts.Length - 1 ? complete : null);
            if (parent is not null)
                showing.EndsWith(parent);
        }
    }

    public static Tween DoVirtual(float from, float to, float duration, Action<float> callback, int loop = 1) =>
        Tween.Value(() => from, callback, to, duration).Loops(loop);

    /// <summary>Slides the object out to a place, lets it wait there, and slides it back.</summary>
    public static void LoginSuccessControll(
        RectTransform? obj, Vector3 moveEndPos, float moveEndTime, float moveEndWaitTime, float moveStartTime, Action? finishCallBack)
    {
        if (obj == null)
            return;

        obj.Owner.Active = true;
        new TweenSequence()
            .Append(obj.TweenAnchoredPosition(moveEndPos.To2D(), moveEndTime).Ease(Ease.OutCubic))
            .AppendPause(moveEndWaitTime)
            .Append(obj.TweenAnchoredPosition(obj.AnchoredPosition, moveStartTime).Ease(Ease.InQuad))
            .OnComplete(finishCallBack)
            .EndsWith(obj);
    }

    public static void PlayConsumeMovement(SceneObject? currentObj, SceneObject? endObj, Action? moveEndAction)
    {
        if (currentObj == null)
            return;

        currentObj.Active = true;
        ConsumMovement flight = currentObj.GetOrAdd<ConsumMovement>();
        flight.InitProperty(endObj);
        flight.PlayEffect(moveEndAction);
    }

    /// <summary>Answers whether there is such a type of animation.</summary>
    private static bool Prepare(Transform target, DoAnimationType type)
    {
        DoUIAnimationKill(target);
        if (type == DoAnimationType.Scale)
            target.LocalScale = Vector3.One;
        return Enum.IsDefined(type);
    }

    private static LoopKind KindOf(DoAnimationLoopType loopType) => loopType switch
    {
        DoAnimationLoopType.Incremental => LoopKind.Incremental,
        DoAnimationLoopType.Yoyo => LoopKind.BackAndForth,
        _ => LoopKind.Restart,
    };

    /// <summary>Null when the screen has been closed meanwhile.</summary>
    private static SceneObject? ShowCopy(SceneObject template, Transform? parent, Vector3 place, string text)
    {
        if (template == null || (parent is not null && parent == null))
            return null;

        SceneObject copy = EngineObject.Copy(template, parent);
        copy.Transform.LocalScale = template.Transform.LocalScale;
        copy.Transform.LocalPosition = place;
        copy.GetBelow<Text>(inactive: true)?.Content = text;
        copy.Active = true;
        return copy;
    }
}
