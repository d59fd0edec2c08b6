using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine.Routines;

/// <summary>Lets a method on the main thread await a <see cref="Wait"/>; it goes on where a routine would.</summary>
public readonly struct WaitAwaiter(Wait wait) : INotifyCompletion
{
    public bool IsCompleted => wait.IsDone;

    public void OnCompleted(Action continuation) => RoutineHandle.Start(null, Continue(wait, continuation), null);

    public void GetResult()
    {
    }

    private static IEnumerator Continue(Wait wait, Action continuation)
    {
        yield return wait;
        continuation();
    }
}
