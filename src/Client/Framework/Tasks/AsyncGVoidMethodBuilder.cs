/*
 * Runs the body of a method at once in Start and, at each await that has to wait, hands the
 * awaiter a resuming delegate from MoveNextRunner. There is no completion source: Task is a
 * default value, SetResult does nothing and SetException only logs, so a caller cannot learn when
 * or how the method ended.
 */
using System.Runtime.CompilerServices;

namespace glib;

/// <summary>Drives <c>async GVoid</c> methods for the compiler. Nobody can await them, so their failures are logged.</summary>
public sealed class AsyncGVoidMethodBuilder
{
    /// <summary>
    /// Passed by reference to each Bind call, so what is stored here lasts from one suspension to
    /// the next.
    /// </summary>
    private Action? moveNext;

    public GVoid Task => default;

    public static AsyncGVoidMethodBuilder Create() => new();

    public void Start<TMachine>(ref TMachine stateMachine) where TMachine : IAsyncStateMachine => stateMachine.MoveNext();

    public void SetStateMachine(IAsyncStateMachine stateMachine)
    {
    }

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine stateMachine)
        where TAwaiter : INotifyCompletion where TMachine : IAsyncStateMachine =>
        awaiter.OnCompleted(MoveNextRunner<TMachine>.Bind(ref moveNext, ref stateMachine));

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine stateMachine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine =>
        awaiter.UnsafeOnCompleted(MoveNextRunner<TMachine>.Bind(ref moveNext, ref stateMachine));

    public void SetResult()
    {
    }

    /// <summary>
    /// Cancellation is logged like any other failure.
    /// </summary>
    public void SetException(Exception exception) => Log.Error(exception);

    /// <summary>
    /// The misspelled name is the one scripts bind to; it only forwards, as does
    /// AwaitUnsafeOnComleted.
    /// </summary>
    [ForScripts]
    public void SetSateMachine(IAsyncStateMachine stateMachine) => SetStateMachine(stateMachine);

    [ForScripts]
    public void AwaitUnsafeOnComleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine stateMachine)
        where TAwaiter : ICriticalNotifyCompletion where TMachine : IAsyncStateMachine =>
        AwaitUnsafeOnCompleted(ref awaiter, ref stateMachine);
}
