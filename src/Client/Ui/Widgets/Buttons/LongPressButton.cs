using Engine.Scene;
using Engine.Time;
using Engine.UI;

/// <summary>Fires when a press has lasted a while, and may go on firing for as long as it is held.</summary>
public sealed class LongPressButton : Component, IPointerDown, IPointerUp, IPointerExit
{
    /// <summary>Seconds of game time until it fires, and between repeats.</summary>
    public float LongPressDuration = 0.9f;
    public bool isLooped;

    /// <summary>Whether it also fires at the moment of the press.</summary>
    public bool isStartInvoke;

    /// <summary>The duration in fixed steps; the timing does not use it.</summary>
    [ForScripts]
    public int frameCount;

    private bool _pressed;
    private double _pressedTime;

    /// <summary>While set it ignores presses.</summary>
    public bool Stopped { get; set; }

    /// <summary>Whether it has fired during the last press, which then was no mere click.</summary>
    public bool Handled { get; private set; }

    public Action? OnLongPress { get; set; }

    public Action? OnPointUp { get; set; }

    public Action? OnPointExit { get; set; }

    public override void FixedStep()
    {
        if (!_pressed || Stopped || GameClock.NowAsDouble - _pressedTime + GameClock.Tolerance < LongPressDuration)
            return;

        // Before the action, which may fail or end the press.
        Handled = true;
        _pressed = isLooped;
        _pressedTime = GameClock.NowAsDouble;
        OnLongPress?.Invoke();
    }

    /// <summary>A button that is hidden while pressed hears of no release.</summary>
    public override void Disabled() => ResetBtnProperty();

    public override void Destroying() => OnLongPress = OnPointUp = OnPointExit = null;

    public void OnPointerDown(PointerEvent eventData)
    {
        if (Stopped)
        {
            ResetBtnProperty();
        }
        else if (eventData.ButtonId == 0)
        {
            Handled = false;
            _pressed = true;
            _pressedTime = GameClock.NowAsDouble;
            if (isStartInvoke)
                OnLongPress?.Invoke();
        }
    }

    public void OnPointerUp(PointerEvent? eventData)
    {
        EndPress();
        OnPointUp?.Invoke();
    }

    public void OnPointerExit(PointerEvent? eventData)
    {
        EndPress();
        OnPointExit?.Invoke();
    }

    public void ResetBtnProperty() => Handled = _pressed = false;

    void IPointerDown.PointerDown(PointerEvent pointer) => OnPointerDown(pointer);

    void IPointerUp.PointerUp(PointerEvent pointer) => OnPointerUp(pointer);

    void IPointerExit.PointerExit(PointerEvent pointer) => OnPointerExit(pointer);

    internal void EndPress() => _pressed = false;
}
