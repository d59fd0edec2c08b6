/*
 * Visits dictionary entries with pauses, or calls back after a number of steps. The public
 * dictionary forms only choose the pause and lead to Walk, which holds the loop: the timed ones
 * yield one wait object per entry, the others yield null a given number of times. The bodies of
 * Walk and NextFrameCall begin with the routine's first step, so their checks happen then and not
 * at the call.
 */
using System.Collections;

// Routines that spread work over frames; the caller runs them. A walk over a missing or empty dictionary calls nothing at all,
// and the dictionary must not change while it is walked.
public static partial class ObjectUtils
{
    /// <summary>
    /// The wait is fetched at the call, before the routine is stepped, and that one object is
    /// yielded after each entry.
    /// </summary>
    public static IEnumerator EnumeratorDict(
        float second, Dictionary<int, object?>? dict, Action<int, object?, object?, object?>? callBack,
        object? setParam1 = null, object? setParam2 = null, Action? completeCallBack = null) =>
        Walk(dict, callBack, setParam1, setParam2, completeCallBack, Yielders.GetWaitForSeconds(second), 1);

    public static IEnumerator EnumeratorDict(
        float second, Dictionary<uint, object?>? dict, Action<uint, object?, object?, object?>? callBack,
        object? setParam1 = null, object? setParam2 = null, Action? completeCallBack = null) =>
        Walk(dict, callBack, setParam1, setParam2, completeCallBack, Yielders.GetWaitForSeconds(second), 1);

    public static IEnumerator EnumeratorDict(
        float second, Dictionary<ulong, object?>? dict, Action<ulong, object?, object?, object?>? callBack,
        object? setParam1 = null, object? setParam2 = null, Action? completeCallBack = null) =>
        Walk(dict, callBack, setParam1, setParam2, completeCallBack, Yielders.GetWaitForSeconds(second), 1);

    public static IEnumerator EnumeratorDict(
        float second, Dictionary<long, object?>? dict, Action<long, object?, object?, object?>? callBack,
        object? setParam1 = null, object? setParam2 = null, Action? completeCallBack = null) =>
        Walk(dict, callBack, setParam1, setParam2, completeCallBack, Yielders.GetWaitForSeconds(second), 1);

    public static IEnumerator EnumeratorDict(
        float second, Dictionary<object, object?>? dict, Action<object, object?, object?, object?>? callBack,
        object? setParam1 = null, object? setParam2 = null, Action? completeCallBack = null) =>
        Walk(dict, callBack, setParam1, setParam2, completeCallBack, Yielders.GetWaitForSeconds(second), 1);

    /// <summary>
    /// With 3 entries and a frame of 2, the visits fall in steps 1, 3 and 5, and completeCallBack
    /// runs in step 7. At zero or less the whole walk takes a single step.
    /// </summary>
    public static IEnumerator EnumeratorDictFrame(
        int frame, Dictionary<ulong, object?>? dict, Action<ulong, object?, object?, object?>? callBack,
        object? setParam1 = null, object? setParam2 = null, Action? completeCallBack = null) =>
        Walk(dict, callBack, setParam1, setParam2, completeCallBack, null, frame);

    public static IEnumerator EnumeratorFrameDict(
        int frameCount, Dictionary<ulong, object?>? dict, Action<ulong, object?, object?, object?>? callBack,
        object? setParam1 = null, object? setParam2 = null) => EnumeratorDictFrame(frameCount, dict, callBack, setParam1, setParam2);

    /// <summary>
    /// A count of 2 yields twice and calls in the third step; zero or less calls in the first.
    /// </summary>
    public static IEnumerator NextFrameCall(int frameCount, Action? callBack)
    {
        if (callBack == null)
            yield break;
        for (int i = 0; i < frameCount; i++)
            yield return null;
        callBack();
    }

    /// <summary>
    /// Null is passed on as null, since a lambda around it would wait and then raise.
    /// </summary>
    public static IEnumerator NextFrameCall(int frameCount, object? param1, Action<object?>? callBack) =>
        NextFrameCall(frameCount, callBack == null ? null : () => callBack(param1));

    private static IEnumerator Walk<TKey>(
        Dictionary<TKey, object?>? entries, Action<TKey, object?, object?, object?>? visit, object? param1, object? param2,
        Action? complete, object? wait, int waitsPerEntry) where TKey : notnull
    {
        // Without a visitor the walk ends here too, and complete is not called.
        if (entries is not { Count: > 0 } || visit == null)
            yield break;

        foreach ((TKey key, object? value) in entries)
        {
            visit(key, value, param1, param2);
            for (int i = 0; i < waitsPerEntry; i++)
                yield return wait;
        }
        // Reached only after the last entry's waits; an exception from visit skips it.
        complete?.Invoke();
    }
}
