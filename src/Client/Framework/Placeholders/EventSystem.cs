using System.Collections;

namespace glib;

/// <summary>A service without work of its own. Events travel on a <see cref="GEventBridge"/>.</summary>
[ForScripts]
public sealed class EventSystem : IRoutineInitializable, IInitializable
{
    public IEnumerator InitializeInRoutine(object? context)
    {
        yield break;
    }

    public void Initialize(object? context)
    {
    }
}
