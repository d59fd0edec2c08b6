namespace Velquin.Benchmarks;

/// <summary>What the real program holds at one moment, in megabytes.</summary>
/// <param name="Window">The one on top; empty before the first.</param>
/// <param name="Private">All that it has written to, and so shares with no other process. The next two are part of it.</param>
/// <param name="Managed">What the collector has taken from the system.</param>
/// <param name="Textures">In graphics memory, which with a software driver is the process's own.</param>
internal readonly record struct MemorySample(string Window, double Private, double Managed, double Textures);
