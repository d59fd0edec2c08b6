namespace Engine.Tweening;

/// <summary>A tween from the value found at its start straight to an end value.</summary>
public sealed class ValueTween<T> : TimedTween where T : struct
{
    private readonly Func<T> _get;
    private readonly Action<T> _set;
    private readonly Func<T, T, float, T> _blend;
    private readonly T _to;
    private T? _given;
    private T _from;

    internal ValueTween(EngineObject? target, Func<T> get, Action<T> set, T to, float seconds, Func<T, T, float, T> blend)
        : base(target, seconds)
    {
        _get = get;
        _set = set;
        _to = to;
        _blend = blend;
    }

    /// <summary>Starts from this value instead, and sets it at once.</summary>
    public ValueTween<T> From(T value)
    {
        if (!IsDone)
        {
            _given = value;
            _set(value);
        }
        return this;
    }

    private protected override void Begin() => _from = _given ?? _get();

    private protected override void Apply(float share, int laps) => _set(_blend(_from, _to, share + laps));
}
