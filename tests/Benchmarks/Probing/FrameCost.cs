namespace Velquin.Benchmarks;

/// <summary>One frame of the real program.</summary>
/// <param name="Window">The one on top; empty before the first.</param>
/// <param name="Milliseconds">Processor time of the main thread, which a busy machine hardly changes.</param>
/// <param name="Allocated">Bytes, by the main thread.</param>
/// <param name="SinceLaunch">Milliseconds of real time.</param>
/// <param name="Megabytes">The working set of the process when that window came.</param>
internal readonly record struct FrameCost(
    int Number, string Window, double Milliseconds, long Allocated, double SinceLaunch, double Megabytes, BattleMoment Battle);
