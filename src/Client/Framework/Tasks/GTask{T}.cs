/*
 * Carries either a finished result or an awaiter that will supply one. A null awaiter marks the
 * finished form, so the default value is a succeeded task with a default result. Status,
 * IsCompleted and Result ask the awaiter if there is one, and the nested Awaiter passes the calls
 * of an await on to them.
 */
using System.Runtime.CompilerServices;

namespace glib;

/// <summary>A <see cref="GTask"/> with a result. One that is complete from the start allocates nothing.</summary>
[AsyncMethodBuilder(typeof(GAsyncTaskMethodBuilder<>))]
public readonly struct GTask<T> : IEquatable<GTask<T>>
{
    private readonly T result;
    private readonly IAwaiter<T>? awaiter;

    public GTask(T result) => this.result = result;

    public GTask(IAwaiter<T> awaiter)
    {
        result = default!;
        this.awaiter = awaiter;
    }

    public AwaiterStatus Status => awaiter?.Status ?? AwaiterStatus.Succeeded;

    public bool IsCompleted => awaiter?.IsCompleted ?? true;

    /// <summary>The result; throws what the task has ended with, and never waits.</summary>
    public T Result => awaiter == null ? result : awaiter.GetResult();

    /// <summary>
    /// Drops the result but keeps the awaiter; a finished task passes on null.
    /// </summary>
    public static implicit operator GTask(GTask<T> task) => new(task.awaiter);

    public Awaiter GetAwaiter() => new(this);

    /// <inheritdoc cref="GTask.Routine"/>
    public void Routine()
    {
    }

    /// <summary>
    /// With a shared awaiter both result fields are default, so identity decides; without awaiters,
    /// two tasks holding 5 are equal.
    /// </summary>
    public bool Equals(GTask<T> other) =>
        ReferenceEquals(awaiter, other.awaiter) && EqualityComparer<T>.Default.Equals(result, other.result);

    public override bool Equals(object? obj) => obj is GTask<T> other && Equals(other);

    public override int GetHashCode() => awaiter?.GetHashCode() ?? result?.GetHashCode() ?? 0;

    /// <summary>
    /// Result is read only after success, since GetResult may throw otherwise.
    /// </summary>
    public override string ToString() => Status == AwaiterStatus.Succeeded ? $"{Result}" : $"({Status})";

    /// <summary>What <c>await</c> works with.</summary>
    public readonly struct Awaiter(GTask<T> task) : IAwaiter<T>
    {
        private readonly GTask<T> task = task;

        public AwaiterStatus Status => task.Status;

        public bool IsCompleted => task.IsCompleted;

        public T GetResult() => task.Result;

        void IAwaiter.GetResult() => GetResult();

        /// <summary>
        /// Registration needs no result, so it goes through the conversion to GTask.
        /// </summary>
        public void UnsafeOnCompleted(Action continuation) => new GTask.Awaiter(task).UnsafeOnCompleted(continuation);

        public void OnCompleted(Action continuation) => new GTask.Awaiter(task).OnCompleted(continuation);
    }
}
