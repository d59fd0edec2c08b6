using System.Numerics;
using Engine.Input;
using Engine.Scene;

/// <summary>Zooms its object with a pinch, within bounds, and reports how the gesture goes.</summary>
public sealed class SimpleScaleWithCallBack : Component
{
    /// <summary>A maximum of exactly 1 means no bounds.</summary>
    public float maxValue = 1, minValue;
    public Action? OnFingerDownAction;

    /// <summary>Gets the scale.</summary>
    public Action<float>? OnFingerUpAction;

    /// <summary>Called once as a pinch begins.</summary>
    public Action? OnPinchAction;

    /// <summary>Gets the factor of each frame.</summary>
    public Action<float>? OnPinchContinueAction;

    private bool isActionPinch;

    /// <summary>Switches off all gestures, for everybody.</summary>
    public bool isProhibitTouch
    {
        get => !Gestures.Enabled;
        set => Gestures.Enabled = !value;
    }

    public override void Enabled()
    {
        Gestures.FingerDown += OnFingerDown;
        Gestures.FingerUp += OnFingerUp;
        Gestures.Pinch += OnPinch;
    }

    public override void Disabled()
    {
        Gestures.FingerDown -= OnFingerDown;
        Gestures.FingerUp -= OnFingerUp;
        Gestures.Pinch -= OnPinch;
    }

    public void SetSimpleScaleData(float _minValue, float _maxValue, bool isProhibit)
    {
        isProhibitTouch = isProhibit;
        minValue = _minValue;
        maxValue = _maxValue;
    }

    private void OnFingerDown(Finger finger) => OnFingerDownAction?.Invoke();

    private void OnFingerUp(Finger finger)
    {
        isActionPinch = isProhibitTouch;
        OnFingerUpAction?.Invoke(Transform.LocalScale.X);
    }

    private void OnPinch(float scale)
    {
        if (!isActionPinch && OnPinchAction is not null)
        {
            isActionPinch = true;
            OnPinchAction();
        }

        OnPinchContinueAction?.Invoke(scale);
        if (scale == 1)
            return;

        Vector3 zoomed = Transform.LocalScale * scale;
        bool isFree = maxValue == 1 || (zoomed.X >= minValue && zoomed.X <= maxValue);
        Transform.LocalScale = isFree ? zoomed : new Vector3(zoomed.X > maxValue ? maxValue : minValue);
    }
}
