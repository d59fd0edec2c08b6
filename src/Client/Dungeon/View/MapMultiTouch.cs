using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>
/// Lets the player drag and pinch a rectangle within an area. Gestures are collected as they come and applied once a frame.
/// </summary>
public sealed class MapMultiTouch
{
    public const int ScreenTestLength = 100;
    public const float TweenDuration = 0.15f;

    private readonly HoldCounter _touchHolds = new();
    private RectTransform _operateTarget = null!;
    private Camera? _uiCamera;
    private Transform? _mapRoot;
    private RectTransform? _dragingArea;
    private Vector2 _centredPosition;
    private float _scaleMin, _scaleMax;
    private bool _touchEnable = true;

    private bool _pinchScaleSet;
    private int _pinchFingers;
    private Vector2 _vecPinchScaleAnchorTargetPos;
    private Vector2 _vecPinchScaleAnchorScreenPos;
    private Vector2 _vecPinchScaleStart;
    private Vector2 _vecPinchScaleAccValue;
    private Vector2 _vecPinchScaleOriginCenterPos;

    private bool _soloDragSetted;
    private Vector2 _vecSoloDragAnchorPos;
    private Vector2 _vecSoloDragScreenPos;
    private Vector2 _vecSoloDragAccValue;
    private Vector2 _vecSoloDragSourceScale;

    private bool _targetSetted;
    private Vector3 _currentTargetScale;
    private Vector2 _currentAnchoredPosition;

    public event ScaleValueChangedEventCallback? OnScaleValueChanged;

    /// <summary>Gets true when a drag or pinch begins, false when a finger lifts.</summary>
    public event Action<bool>? OnTouchStateChanged;

    /// <summary>Reads false also while a movement or a camera animation plays; what is written meanwhile holds after it.</summary>
    public bool TouchEnable
    {
        get => _touchEnable && !_touchHolds.IsHeld;
        set => _touchEnable = value;
    }

    public RectTransform OperateTarget => _operateTarget;

    public bool IsTouching => _soloDragSetted || _pinchScaleSet;

    /// <summary>Units of the target's parent for each pixel. Never remembered: the window may change its size.</summary>
    private Vector2 TargetToScreenRatio => (InParent(new Vector2(ScreenTestLength)) - InParent(Vector2.Zero)) / ScreenTestLength;

    /// <param name="mapRoot">A drag counts only while the pointer is over something below it.</param>
    /// <param name="dragingArea">What the view may show, as it lies now; null sets no limit.</param>
    public void Initialize(
        Camera? renderCamera, RectTransform operateTarget, Transform mapRoot, RectTransform? dragingArea,
        Vector2 targetSize, float scaleMin, float scaleMax)
    {
        _uiCamera = renderCamera;
        _operateTarget = operateTarget;
        _mapRoot = mapRoot;
        _dragingArea = dragingArea;
        _centredPosition = (operateTarget.LocalPosition - (dragingArea?.LocalPosition ?? default)).To2D();
        (_scaleMin, _scaleMax) = (scaleMin, scaleMax);

        Destroy();
        Gestures.OneFingerDrag += OnDrag;
        Gestures.ManyFingerDrag += OnDrag;
        Gestures.Pinch += OnPinch;
        Gestures.FingerUp += OnFingerUp;
    }

    public void Destroy()
    {
        Gestures.OneFingerDrag -= OnDrag;
        Gestures.ManyFingerDrag -= OnDrag;
        Gestures.Pinch -= OnPinch;
        Gestures.FingerUp -= OnFingerUp;
    }

    /// <summary>Applies what the fingers have asked for since the last call.</summary>
    public void DoOnUpdate()
    {
        if (!_targetSetted)
            return;

        _targetSetted = false;
        Tween.KillAllOn(_operateTarget);
        if (_currentTargetScale != _operateTarget.LocalScale)
            _operateTarget.TweenScale(_currentTargetScale, TweenDuration);
        if (!_soloDragSetted)
            _operateTarget.TweenAnchoredPosition(_currentAnchoredPosition, TweenDuration);
        else if (Gestures.Fingers is [var first, ..])
            _operateTarget.AnchoredPosition = DraggedBy(first.Position - _vecSoloDragScreenPos);
    }

    /// <summary>The nearest position at which the view shows nothing beyond the area. An area smaller than the view is centred.</summary>
    public Vector2 ClampPos(Vector3 anchoredPosition, Vector3 targetScale)
    {
        if (_dragingArea == null)
            return anchoredPosition.To2D();
        Vector2 view = TargetToScreenRatio * new Vector2(Screen.Width, Screen.Height);
        Vector2 play = Vector2.Max((_dragingArea.Size - view) / 2, Vector2.Zero);
        return Vector2.Clamp(anchoredPosition.To2D(), _centredPosition - play, _centredPosition + play);
    }

    /// <summary>Pans evenly to a local position, also one beyond the area.</summary>
    public Tween MoveToTarget(Vector2 targetLocalPosition, float duration, bool killLast)
    {
        if (killLast)
            Tween.KillAllOn(_operateTarget);
        return _operateTarget.TweenLocalPosition(targetLocalPosition.To3D(), duration).Ease(Ease.Linear);
    }

    public void MoveToTargetDirectly(Vector2 targetLocalPosition)
    {
        Tween.KillAllOn(_operateTarget);
        _operateTarget.LocalPosition = ClampPos(targetLocalPosition.To3D(), _operateTarget.LocalScale).To3D();
    }

    /// <summary>Keeps the fingers off until all who asked for it have disposed the result.</summary>
    internal IDisposable HoldTouch() => _touchHolds.Hold();

    private void OnDrag(Vector2 delta)
    {
        // Fingers that keep their distance are a drag to the gestures, but go on with the pinch that they have begun.
        if (_pinchScaleSet)
        {
            OnPinch(1);
            return;
        }
        if (!TouchEnable || !IsPointerOverMap())
            return;

        Tween.KillAllOn(_operateTarget);
        if (_soloDragSetted)
        {
            _vecSoloDragAccValue += delta;
            Request(_vecSoloDragSourceScale, DraggedBy(_vecSoloDragAccValue));
            return;
        }

        _soloDragSetted = true;
        _vecSoloDragAnchorPos = _operateTarget.AnchoredPosition;
        _vecSoloDragScreenPos = Gestures.Center;
        _vecSoloDragSourceScale = _operateTarget.LocalScale.To2D();
        _vecSoloDragAccValue = delta;
        OnTouchStateChanged?.Invoke(true);
    }

    private void OnPinch(float factor)
    {
        if (!TouchEnable)
            return;

        _soloDragSetted = false;

        // A finger more or less shifts their middle, which is no movement.
        if (!_pinchScaleSet || _pinchFingers != Gestures.Fingers.Count)
        {
            BeginPinch();
            return;
        }

        _vecPinchScaleAccValue *= factor;
        Vector2 scale = Vector2.Clamp(_vecPinchScaleStart * _vecPinchScaleAccValue, new Vector2(_scaleMin), new Vector2(_scaleMax));
        Vector2 centreMoved = (Gestures.Center - _vecPinchScaleAnchorScreenPos) * TargetToScreenRatio;
        Request(scale, _vecPinchScaleOriginCenterPos - (scale - _vecPinchScaleStart) * _vecPinchScaleAnchorTargetPos + centreMoved);
        OnScaleValueChanged?.Invoke(scale);
    }

    private void BeginPinch()
    {
        _pinchScaleSet = true;
        _pinchFingers = Gestures.Fingers.Count;
        _vecPinchScaleAnchorScreenPos = Gestures.Center;
        _vecPinchScaleAnchorTargetPos = _operateTarget.PointToLocal(InWorld(Gestures.Center)).To2D();
        _vecPinchScaleStart = _operateTarget.LocalScale.To2D();
        _vecPinchScaleOriginCenterPos = _operateTarget.AnchoredPosition;
        _vecPinchScaleAccValue = Vector2.One;
        Tween.KillAllOn(_operateTarget);
        OnTouchStateChanged?.Invoke(true);
    }

    // The gesture ends also while touch is off, or the next drag would go on from this one's start.
    private void OnFingerUp(Finger finger)
    {
        _soloDragSetted = false;
        _pinchScaleSet = false;
        if (TouchEnable)
            OnTouchStateChanged?.Invoke(false);
    }

    private void Request(Vector2 scale, Vector2 position)
    {
        _currentTargetScale = scale.To3D(1);
        _currentAnchoredPosition = position;
        _targetSetted = true;
    }

    private Vector2 DraggedBy(Vector2 pixels) =>
        ClampPos((_vecSoloDragAnchorPos + pixels * TargetToScreenRatio).To3D(), _operateTarget.LocalScale);

    private bool IsPointerOverMap() => UiHits.Top(Pointer.Position)?.Transform.IsBelow(_mapRoot) == true;

    private Vector3 InWorld(Vector2 screenPoint) => DungeonMapUtil.ScreenToWorld(_uiCamera, screenPoint);

    private Vector2 InParent(Vector2 screenPoint) =>
        (_operateTarget.Parent?.PointToLocal(InWorld(screenPoint)) ?? InWorld(screenPoint)).To2D();
}
