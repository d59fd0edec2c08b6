namespace Engine;

/// <summary>A smooth function of time through a list of keys. It holds its end values outside them; an empty curve gives 0.</summary>
public sealed class Curve
{
    private readonly CurveKey[] _keys;

    public Curve() => _keys = [];

    public Curve(params IEnumerable<CurveKey> keys) => _keys = [.. keys.OrderBy(key => key.Time)];

    /// <summary>The keys in the order of time. A curve never changes, so any number of objects may share one.</summary>
    public IReadOnlyList<CurveKey> Keys => _keys;

    /// <summary>The time of the last key.</summary>
    public float EndTime => _keys.Length == 0 ? 0 : _keys[^1].Time;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve Linear(float fromTime, float from, float toTime, float to)
    {
        float slope = toTime == fromTime ? 0 : (to - from) / (toTime - fromTime);
        return new(new CurveKey(fromTime, from, 0, slope), new CurveKey(toTime, to, slope, 0));
    }

    /// <summary>A curve that comes to rest at each of the points.</summary>
    public static Curve Through(params IEnumerable<(float Time, float Value)> points) =>
        new(points.Select(point => new CurveKey(point.Time, point.Value)));

    public float Evaluate(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (!(time > _keys[0].Time))
            return _keys[0].Value;

        for (int i = 1; i < _keys.Length; i++)
        {
            if (time < _keys[i].Time)
                return Between(_keys[i - 1], _keys[i], time);
        }
        return _keys[^1].Value;
    }

    private static float Between(in CurveKey a, in CurveKey b, float time)
    {
        if (float.IsInfinity(a.OutSlope) || float.IsInfinity(b.InSlope))
            return a.Value;

        float span = b.Time - a.Time;
        float t = (time - a.Time) / span;
        float rest = 1 - t;
        return a.Value + (b.Value - a.Value) * t * t * (3 - 2 * t) + span * t * rest * (a.OutSlope * rest - b.InSlope * t);
    }
}
