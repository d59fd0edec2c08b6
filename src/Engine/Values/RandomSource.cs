using System.Numerics;

namespace Engine;

/// <summary>Random numbers for the game. With a seed they repeat from run to run.</summary>
public sealed class RandomSource(int? seed = null)
{
    private const int FloatSteps = 1 << 24;

    private Random _random = seed is { } given ? new Random(given) : new Random();

    /// <summary>The source of the main thread.</summary>
    public static RandomSource Shared { get; } = new();

    /// <summary>A number from 0 up to, but not including, 1.</summary>
    public float Fraction => _random.NextSingle();

    public Vector3 InUnitSphere
    {
        get
        {
            Vector3 point;
            do
                point = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            while (point.LengthSquared() > 1);
            return point;
        }
    }

    public void Seed(int value) => _random = new Random(value);

    /// <summary>A number between the two, both included.</summary>
    public float Range(float from, float to) => (float)double.Lerp(from, to, _random.Next(FloatSteps + 1) / (double)FloatSteps);

    /// <summary>A whole number from <paramref name="from"/> towards <paramref name="to"/>, which only comes when both are equal.</summary>
    public int Range(int from, int to) => from <= to ? _random.Next(from, to) : _random.Next(to, from) + 1;
}
