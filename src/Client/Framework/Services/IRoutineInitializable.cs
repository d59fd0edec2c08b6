using System.Collections;

namespace glib;

/// <summary>A service that starts over several frames.</summary>
public interface IRoutineInitializable
{
    IEnumerator InitializeInRoutine(object? context);
}
