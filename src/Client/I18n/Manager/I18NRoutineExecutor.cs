/*
 * Keeps the handles of started routines in a set: Start adds to it and first drops those that are
 * done, Stop takes one out, and StopAll stops what is left.
 */
using System.Collections;
using Engine.Routines;

/// <summary>Runs the routines of the localisation system across scene loads, and can stop them all.</summary>
public sealed class I18NRoutineExecutor : Singleton<I18NRoutineExecutor>
{
    private readonly HashSet<RoutineHandle> _hashsetRoutines = [];

    public RoutineHandle? Start(IEnumerator routine)
    {
        _hashsetRoutines.RemoveWhere(ended => ended.IsDone);
        RoutineHandle? handle = RoutineProxy.StartWithoutStop(routine);
        if (handle != null)
            _hashsetRoutines.Add(handle);
        return handle;
    }

    public void Stop(RoutineHandle? handle)
    {
        if (handle == null)
            return;

        _hashsetRoutines.Remove(handle);
        handle.Stop();
    }

    /// <summary>
    /// Stop removes from the set, so the loop walks a copy.
    /// </summary>
    public void StopAll() => _hashsetRoutines.ToList().ForEach(Stop);
}
