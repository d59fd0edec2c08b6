namespace Engine.UI;

/// <summary>
/// A position from 0 to 1 with a handle as long as the share that is in view. A press beside the handle brings the handle there.
/// The vertical bar of a <see cref="ScrollView"/> runs from bottom to top.
/// </summary>
public class ScrollBar : TrackControl
{
    [Authored]
    private float _value;

    private float _grip;

    public float Value
    {
        get => _value;
        set
        {
            // The view is told even of the value that the bar has: its content may have grown since.
            if (Written is { } moveView)
                moveView(value);
            else
                Follow(value);
        }
    }

    /// <summary>The handle's share of the track.</summary>
    [Authored]
    public float Size { get; set => Change(ref field, Math.Clamp(value, 0, 1)); } = 0.2f;

    /// <summary>Set by the scroll view, which then decides the value.</summary>
    internal Action<float>? Written { get; set; }

    private float HandleStart => _value * (1 - Size);

    /// <summary>Takes a value without telling the scroll view.</summary>
    internal void Follow(float value)
    {
        value = Math.Clamp(value, 0, 1);
        if (value == _value || float.IsNaN(value))
            return;
        Change(ref _value, value);
        Changed.Invoke(value);
    }

    private protected override void Grab(float share) =>
        _grip = share >= HandleStart && share <= HandleStart + Size ? share - HandleStart : Size / 2;

    private protected override void MoveTo(float share)
    {
        if (Size < 1)
            Value = Math.Clamp((share - _grip) / (1 - Size), 0, 1);
    }

    private protected override void Show() => Span(Handle, HandleStart, HandleStart + Size);
}
