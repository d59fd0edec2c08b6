namespace Velquin.Benchmarks;

/// <summary>One way of doing a piece of work; <paramref name="Work"/> does it once.</summary>
internal sealed record Contender(string Name, Action Work);
