using System.ComponentModel;
using System.Runtime.CompilerServices;

namespace glib;

/// <summary>The result of an asynchronous method that is started and forgotten. It cannot be awaited.</summary>
[AsyncMethodBuilder(typeof(AsyncGVoidMethodBuilder))]
public readonly struct GVoid
{
    /// <summary>Marks the call as one that nobody waits for. Its failure is logged.</summary>
    public void Routine()
    {
    }

    public Awaiter GetAwaiter() => default;

    /// <summary>Makes an <c>await</c> fail at once, with a hint.</summary>
    public readonly struct Awaiter : ICriticalNotifyCompletion
    {
        public bool IsCompleted => true;

        public void GetResult() => throw new InvalidAsynchronousStateException("GVoid can not await, use Routine method instead!");

        public void OnCompleted(Action continuation)
        {
        }

        public void UnsafeOnCompleted(Action continuation)
        {
        }
    }
}
