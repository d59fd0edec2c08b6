namespace Velquin.Benchmarks;

/// <summary>Microseconds of the main thread for a frame; for a tap, the frame in which it is taken.</summary>
internal readonly record struct DungeonCosts(
    double Login, double Standing, double StandingBytes, double Walking, double LongestTap, double UnreachableTap);
