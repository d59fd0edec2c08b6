using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;

/// <summary>Flies an item's icon into a target, tilting and shrinking it; then hides it and puts it back.</summary>
public sealed class ConsumMovement : Component
{
    /// <summary>The tilt in degrees.</summary>
    public float rotateZ = 50;

    /// <summary>How far the arc rises above the start.</summary>
    public float height = 25;

    private Transform? _target;
    private Vector3 endPos, middlePos, initPos, initScale;
    private Quaternion initRotation;
    private float _tilt;
    private bool hasInited;

    // Set while a flight tells of its end, and no longer once that has begun the next.
    private bool _hasLanded;

    /// <summary>Remembers the icon's pose and the target. Only the first call counts.</summary>
    public void InitProperty(SceneObject? endRectObj)
    {
        if (hasInited || endRectObj == null)
            return;

        hasInited = true;
        initRotation = Transform.LocalRotation;
        initScale = Transform.LocalScale;
        initPos = Transform.RestingPlace();
        _target = endRectObj.Transform;
        Aim();
    }

    public void PlayEffect(Action? moveEndAction)
    {
        if (_hasLanded)
            ResetRect();
        _hasLanded = false;

        Aim();
        Tween tilt = Transform.TweenRotation(new Vector3(0, 0, _tilt), 0.2f);
        Tween shrink = new TweenSequence()
            .Append(Transform.TweenScale(new Vector3(1.3f, 1.3f, 1), 0.01f))
            .Append(Transform.TweenScale(new Vector3(0.95f, 0.95f, 1), 0.18f).Ease(Ease.InQuad))
            .Append(Transform.TweenScale(Vector3.UnitZ, 0.01f));
        new TweenSequence()
            .Append(Transform.TweenLocalPosition(middlePos, 0.12f).Ease(Ease.OutQuad))
            .Append(Transform.TweenLocalPosition(endPos, 0.08f).Ease(Ease.InQuad))
            .OnComplete(() =>
            {
                // Rounding may leave these a last step, which would undo the reset.
                tilt.Kill();
                shrink.Kill();
                Land(moveEndAction);
            });
    }

    public void ResetRect()
    {
        if (!hasInited)
            return;

        Transform.LocalRotation = initRotation;
        Transform.LocalScale = initScale;
        Transform.SetRestingPlace(initPos);
    }

    /// <summary>Before each flight, as the window may have taken another shape. A target that is gone leaves its last place.</summary>
    private void Aim()
    {
        if (_target == null)
            return;

        Vector3 start = Transform.LocalPosition;
        endPos = Transform.Parent?.PointToLocal(_target.Position) ?? _target.Position;
        middlePos = new Vector3((start.X + endPos.X) / 2, start.Y + height, 0);
        _tilt = endPos.X < start.X ? rotateZ : -rotateZ;
    }

    private void Land(Action? moveEndAction)
    {
        _hasLanded = true;
        Guarded.Run(moveEndAction, this);
        if (this == null || !_hasLanded)
            return;

        _hasLanded = false;
        ResetRect();
        Owner.Active = false;
    }
}
