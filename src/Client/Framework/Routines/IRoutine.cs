using System.Collections;
using Engine.Routines;

namespace glib;

/// <summary>Runs routines for objects that are no components, and ends them with itself.</summary>
public interface IRoutine
{
    RoutineHandle? StartRoutine(string methodName);

    RoutineHandle? StartRoutine(string methodName, object? value);

    RoutineHandle? StartRoutine(IEnumerator routine);

    void StopAllRoutines();

    void StopRoutine(string methodName);
}
