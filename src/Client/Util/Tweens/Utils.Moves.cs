using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;

// One-call moves, turns and shakes. Eases and loop kinds come by number, as scripts pass them.
public static partial class Utils
{
    private const float HopHeight = 10;

    /// <summary>The point that the hop chain which moved last is heading for.</summary>
    public static int pathIndex;

    public static void TweenMove(SceneObject go, Vector3 pos, float time) => go.Transform.TweenPosition(pos, time);

    /// <param name="isset">Whether <paramref name="loopTime"/> and <paramref name="easeType"/> count.</param>
    public static void TweenMove(
        SceneObject go, Vector3 pos, float time, Action? onMoveComplete, bool isdelete, bool isset, int loopTime, int easeType)
    {
        Tween move = go.Transform.TweenPosition(pos, time).OnComplete(() => Arrive(go, onMoveComplete, isdelete));
        if (isset)
            move.Loops(loopTime).Ease(easeType);
    }

    /// <summary>Moves to where the destination is now. Destroying is left to the callback.</summary>
    public static void TweenMoveToDestroy(SceneObject go, SceneObject Destination, float time, Action? completeAction) =>
        go.Transform.TweenPosition(Destination.Transform.Position, time).OnComplete(completeAction);

    public static void TweenLocalMove(SceneObject go, Vector3 pos, float time, Action? onMoveComplete, bool isdelete) =>
        go.Transform.TweenLocalPosition(pos, time).OnComplete(() => Arrive(go, onMoveComplete, isdelete));

    public static void DOLocalMoveX(SceneObject go, float posX, float time, Action? endAction) =>
        go.Transform.TweenLocalPosition(TweenAxis.X, posX, time).Ease(Ease.Linear).OnComplete(endAction);

    public static void TweenAnchorMove(SceneObject? go, Vector3 pos, float time, Action? onMoveComplete, int easeType) =>
        PartOf<RectTransform>(go)?.TweenAnchoredPosition(new Vector2(pos.X, pos.Y), time).Ease(easeType).OnComplete(onMoveComplete);

    /// <summary>Moves the anchored position as a free value, which no kill of the object reaches.</summary>
    public static void TweenRectTransFromMove(SceneObject go, Vector2 pos, float time, int loopTime, int easeType, Action? onMoveComplete)
    {
        var rect = (RectTransform)go.Transform;
        Shape(Tween.Value(() => rect.AnchoredPosition, value => rect.AnchoredPosition = value, pos, time).EndsWith(rect),
            easeType, loopTime, onMoveComplete);
    }

    public static void TweenDOPathRectTransFromMove(
        SceneObject go, Vector3[] posS, float time, int loopTime, int easeType, Action? onMoveComplete) =>
        Shape(go.Transform.TweenPath(posS, time), easeType, loopTime, onMoveComplete);

    /// <param name="speed">Units a second, measured in x and y only.</param>
    public static void TweenLocalPath(SceneObject go, List<Vector3>? paths, float speed, Action? complete, Action? onUpdate)
    {
        if (paths is not { Count: > 0 })
            return;

        float length = paths.Prepend(go.Transform.LocalPosition).Zip(paths, (from, to) => (to - from).AsVector2().Length()).Sum();
        Tween.KillAllOn(go);
        go.Transform.TweenLocalPath(paths, length / speed).Ease(Ease.Linear).OnUpdate(onUpdate).OnComplete(complete);
    }

    /// <summary>Hops from point to point, each hop lasting <paramref name="time"/>.</summary>
    public static void TweenLocalJump(SceneObject go, List<Vector3>? paths, float time, Action? complete)
    {
        if (paths is not { Count: > 0 })
            return;
        pathIndex = 0;
        LocalJump(go, paths, time, complete);
    }

    /// <summary>Hops on from the point at <see cref="pathIndex"/>.</summary>
    public static void LocalJump(SceneObject go, List<Vector3> paths, float time, Action? complete)
    {
        // Each chain remembers its own place, so that two at once do not throw each other back.
        int index = pathIndex;
        Tween.KillAllOn(go);
        go.Transform.TweenLocalJump(paths[index], HopHeight, 1, time).Ease(Ease.Linear).OnComplete(() =>
        {
            pathIndex = index + 1;
            if (pathIndex < paths.Count)
                LocalJump(go, paths, time, complete);
            else
                complete?.Invoke();
        });
    }

    /// <summary>Bobs between a place and <paramref name="value"/> above or below it, until the transform's tweens are killed.</summary>
    public static void TweenToFloatUpOrDown(SceneObject go, Vector3 pos, float time, float value, bool isUp)
    {
        Vector3 target = pos + Vector3.UnitY * (isUp ? value : -value);
        go.Transform.TweenLocalPosition(target, time).OnComplete(() => TweenToFloatUpOrDown(go, target, time, value, !isUp));
    }

    /// <summary>Drops below a place and then springs as far above it.</summary>
    public static void TweenToShock(SceneObject go, Vector3 pos, float time, float value, Action? endAction)
    {
        Tween.KillAllOn(go);
        go.Transform.TweenLocalPosition(pos - Vector3.UnitY * value, time).Ease(Ease.InSine).OnComplete(() =>
            go.Transform.TweenLocalPosition(pos + Vector3.UnitY * value, time).Ease(Ease.OutSine).OnComplete(endAction));
    }

    public static void TweenToRotation(SceneObject? go, Vector3 pos, float time, int loopTime, int easeType, Action? onMoveComplete) =>
        Shape(PartOf<RectTransform>(go)?.TweenLocalRotation(pos, time), easeType, loopTime, onMoveComplete);

    public static void TweenToDORotate(SceneObject go, Vector3 pos, float time, int loopTime) =>
        go.Transform.TweenRotation(pos, time).Loops(loopTime);

    public static void DoRectTransformSize(RectTransform? rect, Vector2 sizeVec2, float time, int loopTime, int loopType, Action? conplete)
    {
        if (rect != null)
            rect.TweenSizeDelta(sizeVec2, time).Loops(loopTime, (LoopKind)loopType).OnComplete(conplete);
    }

    public static void DoShakePosition(SceneObject? obj, float t, float shakeX, float shakeY, int shakeVelocity, Action? complete) =>
        PartOf<Transform>(obj)?.TweenShake(t, new Vector3(shakeX, shakeY, 0), shakeVelocity).OnComplete(complete);

    private static void Arrive(SceneObject go, Action? arrived, bool destroys)
    {
        arrived?.Invoke();
        if (destroys)
            EngineObject.Destroy(go);
    }
}
