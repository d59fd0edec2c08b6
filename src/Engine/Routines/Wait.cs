namespace Engine.Routines;

/// <summary>
/// Something that a routine can yield, or a method await: a span of time, a place in the frame, or an operation that ends.
/// The waits made here hold no state, so many routines may share one.
/// </summary>
public abstract class Wait
{
    /// <summary>Whether an operation has ended. Spans of time and places in the frame never have.</summary>
    public abstract bool IsDone { get; }

    /// <summary>Scaled time; ends in a later frame even for none.</summary>
    public static Wait Seconds(float seconds) => new ClockWait(WaitKind.ScaledTime, seconds);

    /// <summary>Real time; ends in a later frame even for none.</summary>
    public static Wait RealSeconds(float seconds) => new ClockWait(WaitKind.RealTime, seconds);

    public static Wait FixedStep() => new ClockWait(WaitKind.FixedStep, 0);

    /// <summary>Ends after drawing, when the finished picture can be read.</summary>
    public static Wait EndOfFrame() => new ClockWait(WaitKind.EndOfFrame, 0);

    public WaitAwaiter GetAwaiter() => new(this);
}
