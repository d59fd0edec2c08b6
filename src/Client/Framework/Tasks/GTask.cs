using System.Runtime.CompilerServices;

namespace glib;

/// <summary>
/// An awaitable for cooperative code on the main thread. There is no scheduler: a continuation runs inside the call
/// that completes the task. The default value has already succeeded.
/// </summary>
[AsyncMethodBuilder(typeof(AsyncGTaskMethodBuilder))]
public readonly struct GTask(IAwaiter? awaiter) : IEquatable<GTask>
{
    private readonly IAwaiter? awaiter = awaiter;

    public static GTask CompletedTask => default;

    public AwaiterStatus Status => awaiter?.Status ?? AwaiterStatus.Succeeded;

    public bool IsCompleted => awaiter?.IsCompleted ?? true;

    public static GTask<T> FromResult<T>(T value) => new(value);

    public static GTask FromException(Exception exception)
    {
        var source = new GTaskCompletionSource();
        source.TrySetException(exception);
        return source.Task;
    }

    public static GTask<T> FromException<T>(Exception exception)
    {
        var source = new GTaskCompletionSource<T>();
        source.TrySetException(exception);
        return source.Task;
    }

    public static GTask FromCanceled() => CanceledGTaskCache.Task;

    public static GTask<T> FromCanceled<T>() => CanceledGTaskCache<T>.Task;

    /// <summary>A task that has failed, with a cancellation error that carries the token.</summary>
    public static GTask FromCanceled(CancellationToken token) => FromException(new OperationCanceledException(token));

    /// <inheritdoc cref="FromCanceled(CancellationToken)"/>
    public static GTask FromCanceled<T>(CancellationToken token) => FromException<T>(new OperationCanceledException(token));

    public void GetResult() => awaiter?.GetResult();

    public Awaiter GetAwaiter() => new(this);

    /// <summary>
    /// Marks a call whose task is not awaited on purpose. Nobody hears of its failure; that of a <see cref="GVoid"/> method is logged.
    /// </summary>
    public void Routine()
    {
    }

    public bool Equals(GTask other) => ReferenceEquals(awaiter, other.awaiter);

    public override bool Equals(object? obj) => obj is GTask other && Equals(other);

    public override int GetHashCode() => awaiter?.GetHashCode() ?? 0;

    public override string ToString() => Status == AwaiterStatus.Succeeded ? "()" : $"({Status})";

    /// <summary>What <c>await</c> works with.</summary>
    public readonly struct Awaiter(GTask task) : IAwaiter
    {
        private readonly GTask task = task;

        public AwaiterStatus Status => task.Status;

        public bool IsCompleted => task.IsCompleted;

        public void GetResult() => task.GetResult();

        public void UnsafeOnCompleted(Action continuation)
        {
            if (task.awaiter == null)
                continuation();
            else
                task.awaiter.UnsafeOnCompleted(continuation);
        }

        public void OnCompleted(Action continuation)
        {
            if (task.awaiter == null)
                continuation();
            else
                task.awaiter.OnCompleted(continuation);
        }
    }

    private static class CanceledGTaskCache
    {
        public static readonly GTask Task = CanceledGTaskCache<object>.Task;
    }

    private static class CanceledGTaskCache<T>
    {
        public static readonly GTask<T> Task = Make();

        private static GTask<T> Make()
        {
            var source = new GTaskCompletionSource<T>();
            source.TrySetCanceled();
            return source.Task;
        }
    }
}
