using Engine.Tweening;

namespace Velquin.Content.Dungeon;

/// <summary>The key frames of one value, told in the order in which they come.</summary>
/// <param name="first">The value at the start.</param>
[Helper]
internal sealed class Track(float first)
{
    private readonly List<CurveKey> _keys = [new(0, first)];

    /// <summary>Lets the track begin at another value.</summary>
    public Track From(float value)
    {
        _keys[0] = new CurveKey(0, value);
        return this;
    }

    /// <summary>Keeps the value until that time of the clip.</summary>
    public Track At(float time) => To(_keys[^1].Value, time - _keys[^1].Time);

    /// <param name="ease">Only its speeds at both ends count, which is exact up to the cubic ones and for "back".</param>
    public Track To(float value, float seconds, Ease ease = Ease.InOutSine)
    {
        const float instant = 0.001f;
        CurveKey last = _keys[^1];
        float speed = seconds > 0 ? (value - last.Value) / seconds : 0;
        _keys[^1] = last with { OutSlope = speed * ease.Evaluate(instant) / instant };
        _keys.Add(new CurveKey(last.Time + seconds, value, speed * (1 - ease.Evaluate(1 - instant)) / instant));
        return this;
    }

    public Track SnapsTo(float value) => To(value, seconds: 0);

    /// <summary>Out to that value and back to 0, as something that is thrown.</summary>
    public Track Hops(float value, float seconds) => To(value, seconds / 2, Ease.OutQuad).To(0, seconds / 2, Ease.InQuad);

    /// <summary>Goes through the values at even intervals, within that time.</summary>
    public Track Swings(float seconds, params float[] values) =>
        values.Aggregate(this, (track, value) => track.To(value, seconds / values.Length));

    /// <summary>The curve of <paramref name="zero"/> plus the values times <paramref name="factor"/>.</summary>
    public Curve ToCurve(float zero, float factor) =>
        new(_keys.Select(key => new CurveKey(key.Time, zero + key.Value * factor, key.InSlope * factor, key.OutSlope * factor)));
}
