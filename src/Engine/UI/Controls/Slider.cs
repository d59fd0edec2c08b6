using Engine.Scene;

namespace Engine.UI;

/// <summary>A value within a range, shown by a fill and a handle. Not interactable, it is a progress bar.</summary>
public class Slider : TrackControl
{
    [Authored]
    private float _value;

    [Authored]
    private float _min;

    [Authored]
    private float _max = 1;

    /// <summary>Stretched over its parent as far as the value reaches; a filled image gets its amount instead.</summary>
    [Authored]
    public RectTransform? Fill { get; set => Change(ref field, value); }

    [Authored]
    public bool WholeNumbers { get; set; }

    public float Min
    {
        get => _min;
        set => (_min, Value) = (value, _value);
    }

    public float Max
    {
        get => _max;
        set => (_max, Value) = (value, _value);
    }

    public float Value
    {
        get => _value;
        set
        {
            float before = _value;
            SetSilently(value);
            if (_value != before)
                Changed.Invoke(_value);
        }
    }

    /// <summary>The value as a share of the range, 0 to 1.</summary>
    public float Share
    {
        get => _max > _min ? (_value - _min) / (_max - _min) : 0;
        set => Value = float.Lerp(_min, _max, value);
    }

    public void SetSilently(float value)
    {
        if (!float.IsNaN(value))
            Change(ref _value, Math.Max(_min, Math.Min(_max, WholeNumbers ? MathF.Round(value) : value)));
    }

    private protected override void MoveTo(float share) => Share = share;

    private protected override void Show()
    {
        if (Fill?.Get<Image>() is { Type: ImageType.Filled } image)
            image.FillAmount = Share;
        else
            Span(Fill, 0, Share);
        Span(Handle, Share, Share);
    }
}
