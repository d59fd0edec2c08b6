using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;

/// <summary>One authored tween of a <see cref="UIAnimator"/>. Of the end values only that of its type counts.</summary>
[Authored]
public struct AnimatorProperty
{
    public Transform?[]? target;
    public float startAnimatorDelayTime;
    public AnimatorType animatorType;
    public Vector3 animatorMoveEndValue, animatorScaleEndValue, animatorRotationEndValue;
    public float animatorAlphaEndValue;
    public AnimatorCurveType animatorCurveType;
    public float animatorTime;
    public Ease animatorEaseType;
    public Curve? animatorCurve;
}
