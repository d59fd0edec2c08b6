/*
 * Runs a callback once or repeatedly after a wait in seconds or frames. The Start and StartFrame
 * overloads pack callback and parameters into one Callback, and ArmSeconds or ArmFrames picks the
 * matching routine. Arm then replaces the running routine with the new one, wrapped in LetGoAfter.
 * A one-shot timer reports its end to TimeClockManager by index, while a loop runs until it is
 * stopped.
 */
using System.Collections;
using Engine.Routines;

/// <summary>
/// The pooled worker behind one timer of <see cref="TimeClockManager"/>. A callback may remove its timer and get this
/// very worker for a new one, so the routines keep what they need in their own arguments.
/// </summary>
public sealed class Enior
{
    private Callback _callBack;
    private RoutineHandle? _currentCortinue;
    /// <summary>
    /// Mutes a loop without ending it: rounds go on being counted, so after unmuting the callback
    /// comes at the end of the current round. One-shot timers ignore it.
    /// </summary>
    private bool isStopped;

    /// <summary>The handle of the timer being served; 0 while idle.</summary>
    public int Index { get; private set; }

    public void Start(int index, float second, Action? callback, bool isLoop) => ArmSeconds(index, second, new(callback), isLoop);

    public void Start(int index, float second, object? param, Action<object?>? callback, bool isLoop) =>
        ArmSeconds(index, second, new(callback, param), isLoop);

    public void Start(int index, float second, object? param1, object? param2, Action<object?, object?>? callback, bool isLoop) =>
        ArmSeconds(index, second, new(callback, param1, param2), isLoop);

    public void Start(
        int index, float second, object? param1, object? param2, object? param3,
        Action<object?, object?, object?>? callback, bool isLoop) =>
        ArmSeconds(index, second, new(callback, param1, param2, param3), isLoop);

    public void Start(
        int index, float second, object? param1, object? param2, object? param3, object? param4,
        Action<object?, object?, object?, object?>? callback, bool isLoop) =>
        ArmSeconds(index, second, new(callback, param1, param2, param3, param4), isLoop);

    public void StartFrame(int index, int frame, Action? callback, bool isLoop) => ArmFrames(index, frame, new(callback), isLoop);

    public void StartFrame(int index, int frame, object? param, Action<object?>? callback, bool isLoop) =>
        ArmFrames(index, frame, new(callback, param), isLoop);

    public void StartFrame(int index, int frame, object? param1, object? param2, Action<object?, object?>? callback, bool isLoop) =>
        ArmFrames(index, frame, new(callback, param1, param2), isLoop);

    public void StartFrame(
        int index, int frame, object? param1, object? param2, object? param3,
        Action<object?, object?, object?>? callback, bool isLoop) =>
        ArmFrames(index, frame, new(callback, param1, param2, param3), isLoop);

    public void StartFrame(
        int index, int frame, object? param1, object? param2, object? param3, object? param4,
        Action<object?, object?, object?, object?>? callback, bool isLoop) =>
        ArmFrames(index, frame, new(callback, param1, param2, param3, param4), isLoop);

    public void StopLoopTimer(bool stop) => isStopped = stop;

    /// <summary>Ends the timer and lets go of its callback and parameters.</summary>
    public void StopCortinue()
    {
        StopCortinueProxyCurrent();
        _currentCortinue = null;
        _callBack = default;
        // Cleared here because Arm does not do it; the next loop on this worker would otherwise
        // start muted.
        isStopped = false;
        Index = 0;
    }

    private void ArmSeconds(int index, float second, Callback callback, bool isLoop)
    {
        // One Wait object serves all rounds of a loop.
        Wait wait = Yielders.GetWaitForSeconds(second);
        Arm(index, callback, isLoop ? StartTimerLoop(wait) : StartTimer(index, wait));
    }

    /// <summary>
    /// The clamp matters for loops only: with -1 the inner loop of StartTimerFrameLoop would never
    /// yield, and its endless outer loop would hang the game. A one-shot count of 0 or less just
    /// skips the wait.
    /// </summary>
    private void ArmFrames(int index, int frame, Callback callback, bool isLoop) =>
        Arm(index, callback, isLoop ? StartTimerFrameLoop(Math.Max(frame, 0)) : StartTimerByFrame(index, frame));

    private void Arm(int index, Callback callback, IEnumerator timer)
    {
        StopCortinueProxyCurrent();
        // Index and callback must be in place before the routine starts, since a one-shot timer of
        // 0 frames reaches its callback without a yield of its own.
        Index = index;
        _callBack = callback;
        RoutineHandle? routine = RoutineProxy.Start(LetGoAfter(index, timer));
        // If the timer ended inside Start, its callback may already have armed this worker anew.
        // The index then differs, and storing the old handle would overwrite that of the new
        // timer.
        if (Index == index)
            _currentCortinue = routine;
    }

    private void StopCortinueProxyCurrent() => RoutineProxy.Stop(_currentCortinue);

    /// <summary>A timer that ends with its scene must not go on holding what its callback refers to.</summary>
    private static IEnumerator LetGoAfter(int index, IEnumerator timer)
    {
        try
        {
            yield return timer;
        }
        finally
        {
            // Also reached when the routine is disposed early, the only way out for an undisturbed
            // loop. After a normal one-shot end the index has been passed to RemoveWait once
            // already.
            TimeClockManager.RemoveWait(index);
        }
    }

    private IEnumerator StartTimer(int index, Wait wait)
    {
        yield return wait;
        InvokeCallback();
        // Uses the argument, not Index: if the callback of timer 7 removed it and started timer 8
        // on this worker, Index would now be 8 and the new timer would be lost.
        TimeClockManager.RemoveWait(index);
    }

    private IEnumerator StartTimerLoop(Wait wait)
    {
        while (true)
        {
            yield return wait;
            if (!isStopped)
                InvokeCallback();
        }
    }

    private IEnumerator StartTimerByFrame(int index, int frames)
    {
        // Waits exactly the given number of frames: 2 gives two yields, 0 none.
        for (int i = 0; i < frames; i++)
            yield return null;
        InvokeCallback();
        TimeClockManager.RemoveWait(index);
    }

    private IEnumerator StartTimerFrameLoop(int frames)
    {
        while (true)
        {
            // Yields one time more than the count, so 0 fires every frame and 2 every third; this
            // also guarantees a yield in each round.
            for (int i = 0; i <= frames; i++)
                yield return null;
            if (!isStopped)
                InvokeCallback();
        }
    }

    /// <summary>
    /// Copies the callback out first, as the call may clear or replace the field. The delegate's
    /// type decides how many parameters are passed; a null callback matches no case, so the timer
    /// runs its course silently.
    /// </summary>
    private void InvokeCallback()
    {
        (Delegate? action, object? p1, object? p2, object? p3, object? p4) = _callBack;
        switch (action)
        {
            case Action call:
                call();
                break;
            case Action<object?> call:
                call(p1);
                break;
            case Action<object?, object?> call:
                call(p1, p2);
                break;
            case Action<object?, object?, object?> call:
                call(p1, p2, p3);
                break;
            case Action<object?, object?, object?, object?> call:
                call(p1, p2, p3, p4);
                break;
        }
    }

    /// <summary>
    /// Unused parameters stay null, and the default value holds no references, which is how
    /// StopCortinue releases them.
    /// </summary>
    private readonly record struct Callback(Delegate? Action, object? P1 = null, object? P2 = null, object? P3 = null, object? P4 = null);
}
