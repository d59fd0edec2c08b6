/*
 * Wraps a CompletionState in a class, so that every GTask made from it sees the same outcome. The
 * TrySet methods return false once the task has ended, where the Set methods throw.
 */
namespace glib;

/// <summary>Completes a <see cref="GTask"/> by hand. Waiters run inside the completing call, in the order of their coming.</summary>
public sealed class GTaskCompletionSource : IAwaiter
{
    /// <summary>
    /// Not readonly, or TryEnd and ContinueWith would change a copy.
    /// </summary>
    private CompletionState state;

    public GTask Task => new(this);

    public AwaiterStatus Status => state.Status;

    AwaiterStatus IAwaiter.Status => Status;

    public bool IsCompleted => state.IsCompleted;

    /// <summary>
    /// May throw a waiter's exception although the task itself has succeeded.
    /// </summary>
    public bool TrySetResult() => state.TryEnd(AwaiterStatus.Succeeded);

    public bool TrySetException(Exception exception) => state.TryEnd(AwaiterStatus.Faulted, exception);

    public bool TrySetCanceled() => state.TryEnd(AwaiterStatus.Canceled);

    /// <summary>
    /// With null this equals the overload without an argument.
    /// </summary>
    public bool TrySetCanceled(OperationCanceledException? exception) => state.TryEnd(AwaiterStatus.Canceled, exception);

    public void SetResult() => CompletionState.ThrowUnlessSet(TrySetResult());

    public void SetException(Exception exception) => CompletionState.ThrowUnlessSet(TrySetException(exception));

    /// <summary>
    /// Does not block: on a pending task it throws.
    /// </summary>
    public void GetResult() =>
        state.ThrowUnlessSucceeded("GTask does not allow call GetResult directly when task not completed. Please use 'await'.");

    public void UnsafeOnCompleted(Action continuation) => state.ContinueWith(continuation);

    public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);
}
