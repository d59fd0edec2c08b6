namespace Velquin.Benchmarks;

/// <summary>A contender's medians for doing the work once. <paramref name="Ratio"/> is its time against the first contender's.</summary>
internal sealed record Result(string Name, double Microseconds, double Ratio, long AllocatedBytes);
