using System.Runtime.CompilerServices;

namespace glib;

/// <summary>Holds a suspended asynchronous method and resumes it.</summary>
public sealed class MoveNextRunner<T> where T : IAsyncStateMachine
{
    public T StateMachine = default!;

    public void Run() => StateMachine.MoveNext();

    /// <summary>The callback that resumes the method: made at its first suspension, and the same for all later ones.</summary>
    internal static Action Bind(ref Action? moveNext, ref T stateMachine)
    {
        if (moveNext == null)
        {
            // In optimised builds the machine is a struct with its builder inside, so the copy must be the last step.
            var runner = new MoveNextRunner<T>();
            moveNext = runner.Run;
            runner.StateMachine = stateMachine;
        }
        return moveNext;
    }
}
