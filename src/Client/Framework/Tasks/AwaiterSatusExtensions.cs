namespace glib;

/// <summary>Each test is true when the status is NOT the one in its name: the callers are written that way.</summary>
[ForScripts]
public static class AwaiterSatusExtensions
{
    public static bool IsCompletedpending(this AwaiterStatus status) => status != AwaiterStatus.pending;

    public static bool IsCompletedSucceeded(this AwaiterStatus status) => status != AwaiterStatus.Succeeded;

    public static bool IsCompletedFaulted(this AwaiterStatus status) => status != AwaiterStatus.Faulted;

    public static bool IsCompletedCanceled(this AwaiterStatus status) => status != AwaiterStatus.Canceled;
}
