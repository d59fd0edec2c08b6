/*
 * Holds one outcome that a caller sets by hand, and lets tasks wait for it. Task wraps the source
 * itself, so copies of the task share its state. The Set methods hand the answer of their TrySet
 * twins to ThrowUnlessSet.
 */
namespace glib;

/// <summary>Completes a <see cref="GTask{T}"/> by hand. Waiters run inside the completing call, in the order of their coming.</summary>
public sealed class GTaskCompletionSource<T> : IAwaiter<T>
{
    private CompletionState state;
    private T value = default!;

    public GTask<T> Task => new(awaiter: this);

    public AwaiterStatus Status => state.Status;

    AwaiterStatus IAwaiter.Status => Status;

    public bool IsCompleted => state.IsCompleted;

    public bool TrySetResult(T result)
    {
        // Keeps the first result: after TrySetResult(1), a call with 2 returns false and GetResult
        // still gives 1.
        if (IsCompleted)
            return false;
        // Stored before the state ends, because TryEnd runs the waiters and they read the value at
        // once.
        value = result;
        return state.TryEnd(AwaiterStatus.Succeeded);
    }

    public bool TrySetException(Exception exception) => state.TryEnd(AwaiterStatus.Faulted, exception);

    public bool TrySetCanceled() => state.TryEnd(AwaiterStatus.Canceled);

    public bool TrySetCanceled(OperationCanceledException? exception) => state.TryEnd(AwaiterStatus.Canceled, exception);

    public void SetResult(T result) => CompletionState.ThrowUnlessSet(TrySetResult(result));

    public void SetException(Exception exception) => CompletionState.ThrowUnlessSet(TrySetException(exception));

    public T GetResult()
    {
        state.ThrowUnlessSucceeded("Task does not allow call GetResult directly when task not completed. Please use 'await'.");
        return value;
    }

    void IAwaiter.GetResult() => GetResult();

    public void UnsafeOnCompleted(Action continuation) => state.ContinueWith(continuation);

    public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);
}
