using Engine;

/// <summary>
/// Calls back after seconds of game time or after frames, once or repeatedly, and hands out a number to cancel with.
/// Timers end silently with the current scene and at logout. A frame loop of n calls back every n + 1 frames.
/// </summary>
public static class TimeClockManager
{
    private static readonly Dictionary<int, Enior> eniorDict = [];
    private static readonly Stack<Enior> recycledEniors = new();
    private static int index;

    static TimeClockManager() => GameLoop.Resetting += eniorDict.Clear;

    public static int AddWait(float second, Action? callback, bool isLoop = false)
    {
        Register(out int handle).Start(handle, second, callback, isLoop);
        return handle;
    }

    public static int AddWait(float second, object? param, Action<object?>? callback, bool isLoop = false)
    {
        Register(out int handle).Start(handle, second, param, callback, isLoop);
        return handle;
    }

    public static int AddWait(float second, object? param1, object? param2, Action<object?, object?>? callback, bool isLoop = false)
    {
        Register(out int handle).Start(handle, second, param1, param2, callback, isLoop);
        return handle;
    }

    public static int AddWait(
        float second, object? param1, object? param2, object? param3, Action<object?, object?, object?>? callback, bool isLoop = false)
    {
        Register(out int handle).Start(handle, second, param1, param2, param3, callback, isLoop);
        return handle;
    }

    public static int AddWait(
        float second, object? param1, object? param2, object? param3, object? param4,
        Action<object?, object?, object?, object?>? callback, bool isLoop = false)
    {
        Register(out int handle).Start(handle, second, param1, param2, param3, param4, callback, isLoop);
        return handle;
    }

    /// <param name="startTrigger">Also calls back once inside this call.</param>
    public static int AddWait(float second, Action? callback, bool startTrigger, bool isLoop)
    {
        if (startTrigger)
            callback?.Invoke();
        return AddWait(second, callback, isLoop);
    }

    public static int AddWaitFrame(int frame, Action? callback, bool isLoop = false)
    {
        Register(out int handle).StartFrame(handle, frame, callback, isLoop);
        return handle;
    }

    public static int AddWaitFrame(int frame, object? param, Action<object?>? callback, bool isLoop = false)
    {
        Register(out int handle).StartFrame(handle, frame, param, callback, isLoop);
        return handle;
    }

    public static int AddWaitFrame(int frame, object? param1, object? param2, Action<object?, object?>? callback, bool isLoop = false)
    {
        Register(out int handle).StartFrame(handle, frame, param1, param2, callback, isLoop);
        return handle;
    }

    public static int AddWaitFrame(
        int frame, object? param1, object? param2, object? param3, Action<object?, object?, object?>? callback, bool isLoop = false)
    {
        Register(out int handle).StartFrame(handle, frame, param1, param2, param3, callback, isLoop);
        return handle;
    }

    public static int AddWaitFrame(
        int frame, object? param1, object? param2, object? param3, object? param4,
        Action<object?, object?, object?, object?>? callback, bool isLoop = false)
    {
        Register(out int handle).StartFrame(handle, frame, param1, param2, param3, param4, callback, isLoop);
        return handle;
    }

    /// <param name="startTrigger">Also calls back once inside this call.</param>
    public static int AddWaitFrame(int frame, Action? callback, bool startTrigger, bool isLoop)
    {
        if (startTrigger)
            callback?.Invoke();
        return AddWaitFrame(frame, callback, isLoop);
    }

    /// <summary>Pauses or resumes a loop. A paused loop keeps its rhythm and only skips its callbacks.</summary>
    public static void StopLoopWait(int waitIndex, bool stop) => eniorDict.GetValueOrDefault(waitIndex)?.StopLoopTimer(stop);

    /// <summary>Cancels a timer. Handles are never issued twice, so a stale one does no harm.</summary>
    public static void RemoveWait(int index)
    {
        if (eniorDict.Remove(index, out Enior? enior))
            RecycleEnior(enior);
    }

    public static void RecycleEnior(Enior? enior)
    {
        if (enior == null)
            return;
        eniorDict.Remove(enior.Index);
        enior.StopCortinue();
        recycledEniors.Push(enior);
    }

    // Registering comes before arming, because a timer of no frames calls back and removes itself while it is armed.
    private static Enior Register(out int handle)
    {
        handle = ++index;
        Enior enior = GetEnior();
        eniorDict[handle] = enior;
        return enior;
    }

    private static Enior GetEnior() => recycledEniors.TryPop(out Enior? enior) ? enior : new Enior();
}
