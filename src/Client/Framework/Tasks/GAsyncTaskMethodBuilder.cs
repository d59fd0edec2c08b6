/*
 * Follows two paths to a GTask<T>. A method that ends without suspending leaves its value in the
 * result field, and Task wraps that value without a completion source. One that suspends or fails
 * gets a source, which Task then returns and which SetResult or SetException ends.
 */
using System.Runtime.CompilerServices;

namespace glib;

/// <summary>Drives asynchronous methods that return a <see cref="GTask{T}"/> for the compiler.</summary>
public struct GAsyncTaskMethodBuilder<T>
{
    private T result;
    private GTaskCompletionSource<T>? tcs;
    private Action? moveNext;

    /// <summary>
    /// Meaningful only after Start has returned: before that, with no source, it would pass off the
    /// default of T as a finished result.
    /// </summary>
    public readonly GTask<T> Task => tcs?.Task ?? GTask.FromResult(result);

    public static GAsyncTaskMethodBuilder<T> Create() => default;

    public readonly void Start<TMachine>(ref TMachine stateMachine) where TMachine : IAsyncStateMachine => stateMachine.MoveNext();

    public readonly void SetStateMachine(IAsyncStateMachine stateMachine)
    {
    }

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine stateMachine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine => awaiter.OnCompleted(Suspend(ref stateMachine));

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine stateMachine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine =>
        awaiter.UnsafeOnCompleted(Suspend(ref stateMachine));

    public void SetResult(T value)
    {
        // Kept for the path without a source, where the next line does nothing.
        result = value;
        tcs?.TrySetResult(value);
    }

    public void SetException(Exception exception)
    {
        tcs ??= new();
        // Cancellation ends the task as Canceled rather than Faulted, with its exception kept for
        // the awaiting code.
        if (exception is OperationCanceledException cancellation)
            tcs.TrySetCanceled(cancellation);
        else
            tcs.TrySetException(exception);
    }

    private Action Suspend<TMachine>(ref TMachine stateMachine) where TMachine : IAsyncStateMachine
    {
        // Made before Bind, so the bound state machine and the caller's Task share one source.
        tcs ??= new();
        return MoveNextRunner<TMachine>.Bind(ref moveNext, ref stateMachine);
    }
}
