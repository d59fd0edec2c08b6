/*
 * Creates a completion source only when a method suspends or fails; until then a null source
 * stands for success. Start runs the body inside the caller's call, and each await that has to
 * wait goes through Suspend, which gives the awaiter the delegate that resumes the method.
 * SetResult or SetException then ends the source and so runs the waiters.
 */
using System.Runtime.CompilerServices;

namespace glib;

/// <summary>Drives <c>async GTask</c> methods for the compiler. A method that neither suspends nor fails allocates nothing.</summary>
public struct AsyncGTaskMethodBuilder
{
    private GTaskCompletionSource? tcs;
    private Action? moveNext;

    public readonly GTask Task => new(tcs);

    public static AsyncGTaskMethodBuilder Create() => default;

    public readonly void Start<TMachine>(ref TMachine stateMachine) where TMachine : IAsyncStateMachine => stateMachine.MoveNext();

    public readonly void SetStateMachine(IAsyncStateMachine stateMachine)
    {
    }

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine stateMachine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine => awaiter.OnCompleted(Suspend(ref stateMachine));

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine stateMachine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine =>
        awaiter.UnsafeOnCompleted(Suspend(ref stateMachine));

    /// <summary>
    /// Without a source there is nothing to complete, since Task is then the default GTask, which
    /// has succeeded.
    /// </summary>
    public readonly void SetResult() => tcs?.TrySetResult();

    public void SetException(Exception exception)
    {
        // A method that fails before its first suspension has no source yet.
        tcs ??= new();
        if (exception is OperationCanceledException cancellation)
            tcs.TrySetCanceled(cancellation);
        else
            tcs.TrySetException(exception);
    }

    private Action Suspend<TMachine>(ref TMachine stateMachine) where TMachine : IAsyncStateMachine
    {
        // Must come before Bind, so that the builder within the bound state machine holds the same
        // source as the Task the caller gets.
        tcs ??= new();
        return MoveNextRunner<TMachine>.Bind(ref moveNext, ref stateMachine);
    }
}
