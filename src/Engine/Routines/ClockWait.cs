namespace Engine.Routines;

/// <summary>What a routine is waiting for.</summary>
internal enum WaitKind
{
    Frame,
    ScaledTime,
    RealTime,
    Operation,
    FixedStep,
    EndOfFrame,
}

/// <summary>A wait for a span of time or a place in the frame.</summary>
internal sealed class ClockWait(WaitKind kind, float seconds) : Wait
{
    public WaitKind Kind => kind;

    public float Length { get; } = seconds > 0 ? seconds : 0;

    public override bool IsDone => false;
}
