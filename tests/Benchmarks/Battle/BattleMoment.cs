namespace Velquin.Benchmarks;

/// <summary>What happened in one frame of a battle.</summary>
/// <param name="IsPlaying">Whether the timeline runs: after the entry and before the result.</param>
/// <param name="IsEventful">Whether an event was placed, began or ended.</param>
/// <param name="HasLoaded">Whether a bundle was opened, or a picture sent to graphics memory for the first time.</param>
/// <param name="HasOtherWork">Whether the game sent or got a message, such as its heartbeat, or destroyed a popup closed earlier.</param>
internal readonly record struct BattleMoment(bool IsPlaying, bool IsEventful, bool HasLoaded, bool HasOtherWork);
