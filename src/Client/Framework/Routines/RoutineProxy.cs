using System.Collections;
using Engine.Routines;

/// <summary>Runs routines for code that has no component of its own.</summary>
public static class RoutineProxy
{
    private static RoutineBehaviour? mBehaviour;
    private static RoutineBehaviour? mNotDestoryBehaviour;

    /// <summary>The host that goes with the current scene.</summary>
    public static RoutineBehaviour behaviour => RoutineBehaviour.Ensure(ref mBehaviour, nameof(RoutineProxy), keepAcrossScenes: false);

    /// <summary>The host that survives scene loads and logout.</summary>
    public static RoutineBehaviour notDestoryBehaviour =>
        RoutineBehaviour.Ensure(ref mNotDestoryBehaviour, nameof(RoutineProxy), keepAcrossScenes: true);

    /// <summary>Starts a routine that ends with the current scene, or at logout.</summary>
    public static RoutineHandle? Start(IEnumerator routine) => behaviour.RunRoutine(routine);

    /// <summary>Starts a routine that outlives scene loads and logout.</summary>
    public static RoutineHandle? StartWithoutStop(IEnumerator routine) => notDestoryBehaviour.RunRoutine(routine);

    /// <summary>Stops the routine on whichever host runs it.</summary>
    public static void Stop(RoutineHandle? routine) => routine?.Stop();

    /// <summary>Stops what <see cref="Start"/> has started.</summary>
    public static void StopAll() => behaviour.EndRoutines();

    /// <summary>Waits for the routine in the background; the caller goes on at once.</summary>
    public static async void WaitForRoutineComplete(RoutineHandle routine) => await routine;
}
