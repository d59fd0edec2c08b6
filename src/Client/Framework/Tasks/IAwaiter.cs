using System.Runtime.CompilerServices;

namespace glib;

/// <summary>The outcome behind a <see cref="GTask"/>.</summary>
public interface IAwaiter : ICriticalNotifyCompletion
{
    AwaiterStatus Status { get; }

    bool IsCompleted { get; }

    /// <summary>Throws what the task has ended with, if anything.</summary>
    void GetResult();
}
