using System.Collections;

/// <summary>Ready-made routines, for the caller to start. Without an action they end at once.</summary>
[ForScripts]
public static class HVMRoutineUtil
{
    public static IEnumerator DelayedCall(float delayTime, Action? action) => CallAfter(Yielders.GetWaitForSeconds(delayTime), action);

    /// <param name="request">An asset request, which steps until its load has ended.</param>
    public static IEnumerator WaitGameAssetLoad(IEnumerator? request, Action? action) => CallAfter(request, action);

    private static IEnumerator CallAfter(object? wait, Action? action)
    {
        if (action == null)
            yield break;
        yield return wait;
        action();
    }
}
