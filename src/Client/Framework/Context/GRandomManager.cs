using Engine.Time;

namespace glib;

/// <summary>Random numbers, seeded once from the wall clock. Upper bounds of whole numbers are excluded.</summary>
public sealed class GRandomManager : Singleton<GRandomManager>, ILifeControllable
{
    private Random? _random;

    private Random Generator => _random ?? throw new InvalidOperationException("The random-number service has not been initialized.");

    public void Initialize(object? context) => _random ??= new Random(new Random(GameClock.UtcNow.Millisecond).Next());

    public void Dispose()
    {
    }

    public int Int() => Generator.Next();

    public int Int(int maxValue) => Generator.Next(maxValue);

    public int Int(int minValue, int maxValue) => Generator.Next(minValue, maxValue);

    /// <summary>From 0 to 1; rounding can make it exactly 1.</summary>
    public float Float() => (float)Generator.NextDouble();

    public float Float(float minValue, float maxValue) => (maxValue - minValue) * Float() + minValue;

    public bool Bool(float chance) => Float() < chance;

    public T Element<T>(IReadOnlyList<T> list) => list[Int(0, list.Count)];
}
