namespace Engine;

/// <summary>A run of colours and, apart from it, a run of alphas over the times 0 to 1. A new one is opaque white.</summary>
public sealed class Gradient
{
    private readonly ColorKey[] _colors;
    private readonly AlphaKey[] _alphas;

    public Gradient() : this([], [])
    {
    }

    public Gradient(IEnumerable<ColorKey> colors, IEnumerable<AlphaKey> alphas)
    {
        _colors = [.. colors.OrderBy(key => key.Time).DefaultIfEmpty(new(0, Color.White))];
        _alphas = [.. alphas.OrderBy(key => key.Time).DefaultIfEmpty(new(0, 1))];
    }

    /// <summary>A colour at a time; its own alpha is not read.</summary>
    public readonly record struct ColorKey(float Time, Color Color);

    /// <summary>An alpha at a time.</summary>
    public readonly record struct AlphaKey(float Time, float Alpha);

    public IReadOnlyList<ColorKey> Colors => _colors;
    public IReadOnlyList<AlphaKey> Alphas => _alphas;

    public Color Evaluate(float time)
    {
        var (colorBefore, colorAfter, colorShare) = Around(_colors, time, static key => key.Time);
        var (alphaBefore, alphaAfter, alphaShare) = Around(_alphas, time, static key => key.Time);
        return Color.Lerp(colorBefore.Color, colorAfter.Color, colorShare)
            .WithAlpha(float.Lerp(alphaBefore.Alpha, alphaAfter.Alpha, alphaShare));
    }

    private static (T Before, T After, float Share) Around<T>(T[] keys, float time, Func<T, float> timeOf)
    {
        int next = 0;
        while (next < keys.Length - 1 && timeOf(keys[next]) < time)
            next++;
        T before = keys[Math.Max(next - 1, 0)];
        float span = timeOf(keys[next]) - timeOf(before);
        return (before, keys[next], span > 0 ? Math.Clamp((time - timeOf(before)) / span, 0, 1) : 1);
    }
}
