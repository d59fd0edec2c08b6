namespace Velquin.Benchmarks;

/// <summary>What happened in one frame of a battle.</summary>
/// <param name="IsPlaying">Whether the timeline runs: after the entry and before the result.</param>
/// <param name="IsEventful">Whether an event was placed, began or ended.</param>
/// <param name="HasLoaded">Whether a bundle was opened, or a picture sent to graphics memory for the first time.</param>
/// <param name="HasOtherWork">
/// Whether something that is no event of the timeline happened all the same: a message was sent or came, such as the heartbeat; an
/// effect raised its cue on the event bus, which logs it; or a popup that was closed before the battle was destroyed.
/// </param>
internal readonly record struct BattleMoment(bool IsPlaying, bool IsEventful, bool HasLoaded, bool HasOtherWork);
