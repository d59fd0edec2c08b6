using System.Collections;

namespace glib;

/// <summary>A piece of work that takes several frames.</summary>
public interface IRoutineExecutable
{
    IEnumerator ExecuteInRoutine(object? context);
}
