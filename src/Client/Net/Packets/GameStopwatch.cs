using Engine.Time;

/// <summary>Counts from its creation on the engine's monotonic clock, so that a stepped run steps it too. Any thread.</summary>
public sealed class GameStopwatch
{
    private readonly long _startedAt = GameClock.Milliseconds;

    public long ElapsedMilliseconds => GameClock.Milliseconds - _startedAt;
}
