using System.Collections;
using System.Numerics;
using Engine;
using Engine.Animation;
using Engine.Scene;
using Engine.Time;
using Engine.Tweening;
using Engine.UI;

/// <summary>
/// Gives an element a motion of its own: a pop or a drop when it is enabled, or a breath every few seconds while its red point shows.
/// The red point is the image on its last child; what drops is its first child.
/// </summary>
public sealed class UIShaker : Component
{
    private const float AppearSeconds = 0.4f, ActivationSeconds = 0.2f, DropSeconds = 0.3f, FirstBreathSeconds = 0.5f;

    /// <summary>The value of the drop's curve that lifts the child by its own height.</summary>
    private const float OneHeight = 3.5f;

    /// <summary>The inner control points of the curve along which the element appears.</summary>
    public Vector2 markScale1 = new(0.25f, 2.2f), markScale2 = new(0.93f, 0.86f), markScale3 = new(0.68f, 1);
    public ShakeType shakeType;
    public Animator? _targetAnimator;

    private Vector3 _initScale;
    private Breath _breath = Breath.None;
    private bool _isActive = true, _isBreathing;
    private Tween? _tween;
    private float _gap = Breath.Pause;
    private Image? _redPoint;
    private Animator? _ani;
    private Vector2? _originalPos;

    /// <summary>How the element moves.</summary>
    public enum ShakeType
    {
        None,
        gapScaleWithRedPoint,
        listItemAppearScale,
        UIMainAppear,
        ActiveButtonEffect,
        WheelEnergyText,
        ButtonBreathAnimation,
        listItemAppearDrop,
        Animation,
    }

    /// <summary>How far the element has appeared, from 0 to 1.</summary>
    public float ScalePercent
    {
        get;
        set
        {
            field = value;
            float grown = Bezier.GetPoint(Vector3.Zero, new(markScale1, 0), new(markScale2, 0), new(markScale3, 0), Vector3.One, value).Y;
            Transform.LocalScale = new Vector3((shakeType == ShakeType.WheelEnergyText ? 1.5f : 1) * (0.6f + 0.4f * grown));
        }
    }

    private bool Breathes => shakeType is ShakeType.gapScaleWithRedPoint or ShakeType.UIMainAppear or ShakeType.ButtonBreathAnimation
        || (shakeType == ShakeType.ActiveButtonEffect && !_isActive);

    public override void Created()
    {
        _ani = this.Get<Animator>();
        _initScale = Transform.LocalScale;
        this.RecordRestScale();
    }

    public override void Enabled() => RunRoutine(Begin());

    public override void EachFrame()
    {
        if (!Breathes)
        {
            StopBreath();
            return;
        }

        _gap -= GameClock.Step;
        if (_gap >= 0 || Tween.AnyOn(Transform) || Transform.LocalScale == Vector3.Zero)
            return;

        if (!RedPointShows())
        {
            EndBreath();
            return;
        }

        _isBreathing = true;
        _ani.Switch(false);
        Transform.LocalScale = _breath.ScaleAt(_gap);
        if (_gap <= -Breath.Length)
            EndBreath();
    }

    /// <summary>The element may come back with another motion, which would not end this breath.</summary>
    public override void Disabled()
    {
        StopBreath();
        Transform.LocalScale = _initScale;
    }

    public override void Destroying() => _tween?.Kill();

    /// <summary>Takes effect when the shaker is next enabled.</summary>
    public void SetShakeType(ShakeType mShakeType) => shakeType = mShakeType;

    private IEnumerator Begin()
    {
        switch (shakeType)
        {
            case ShakeType.gapScaleWithRedPoint:
                _breath = Breath.Plain;
                break;
            case ShakeType.ButtonBreathAnimation:
                (_breath, _gap) = (Breath.Plain, FirstBreathSeconds);
                break;
            case ShakeType.UIMainAppear:
                yield return null;
                _breath = Breath.Faint;
                break;
            case ShakeType.ActiveButtonEffect:
                Activate();
                break;
            case ShakeType.listItemAppearScale or ShakeType.WheelEnergyText:
                _ani = this.Get<Animator>();
                Play(share => ScalePercent = share, AppearSeconds);
                break;
            case ShakeType.listItemAppearDrop:
                Drop();
                break;
            case ShakeType.Animation when _targetAnimator != null:
                _targetAnimator.IsEnabled = true;
                _targetAnimator.Play(0);
                break;
        }
    }

    private void Activate()
    {
        _breath = Breath.Deep;
        _ani.Switch(false);
        Transform.Pop(ActivationSeconds).OnComplete(() =>
        {
            _ani.Switch(true);
            _isActive = false;
        });
    }

    private void Drop()
    {
        if (Transform.ChildCount == 0 || Transform.Child(0) is not RectTransform child)
        {
            Debug.LogError("there must be a child when using drop");
            return;
        }

        Vector2 rest = _originalPos ??= child.AnchoredPosition;
        Curve lift = CurveRecord.GetCurve("itemDrop");
        Play(share => child.AnchoredPosition = rest + Height() * lift.Evaluate(1 - share) / OneHeight, DropSeconds);

        Vector2 Height() => new(0, child.Rect.Height);
    }

    /// <summary>Shows a motion from 0 to 1, in place of the one that runs.</summary>
    private void Play(Action<float> show, float seconds)
    {
        _ani.Switch(false);
        _tween?.Kill();
        show(0);
        _tween = Tween.Value(() => 0f, show, 1, seconds).Ease(Ease.Linear).OnComplete(() => _ani.Switch(true));
    }

    private bool RedPointShows()
    {
        if (Transform.ChildCount == 0)
        {
            // Reported once a round instead of in every frame.
            EndBreath();
            throw new InvalidOperationException($"{Name} breathes with its red point, and so needs a child.");
        }

        if (_redPoint == null)
            _redPoint = Transform.Child(Transform.ChildCount - 1).Get<Image>();
        return _redPoint != null && _redPoint.IsLive;
    }

    private void StopBreath()
    {
        if (_isBreathing)
            EndBreath();
    }

    /// <summary>Also when the red point goes in the middle of a breath, which must not leave the element squashed.</summary>
    private void EndBreath()
    {
        if (_isBreathing)
        {
            Transform.LocalScale = Vector3.One;
            _ani.Switch(true);
            _ani = null;
        }

        _gap = Breath.Pause;
        _redPoint = null;
        _isBreathing = false;
    }
}
