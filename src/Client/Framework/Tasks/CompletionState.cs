/*
 * Moves once from pending to a final status and then runs the stored continuations inside the
 * completing call. ContinueWith stores a continuation while pending and runs it at once
 * afterwards. ThrowUnlessSucceeded turns the final status back into a return or an exception for
 * the waiter. Nothing here locks, so completing and waiting belong on one thread.
 */
using System.Runtime.ExceptionServices;

namespace glib;

/// <summary>What both completion sources hold: how the task has ended, and who waits for that.</summary>
internal struct CompletionState
{
    private ExceptionDispatchInfo? _exception;
    private Action? _continuations;

    public AwaiterStatus Status { get; private set; }

    public readonly bool IsCompleted => Status != AwaiterStatus.pending;

    public static void ThrowUnlessSet(bool wasSet)
    {
        if (!wasSet)
            throw new InvalidOperationException("TaskT_TransitionToFinal_AlreadyCompleted");
    }

    public bool TryEnd(AwaiterStatus status, Exception? exception = null)
    {
        if (IsCompleted)
            return false;
        // Checked before anything changes, so a rejected call leaves the task pending.
        if (status == AwaiterStatus.Faulted)
            ArgumentNullException.ThrowIfNull(exception);

        // Status and exception are set before the continuations run, because these read the
        // outcome straight away.
        Status = status;
        _exception = exception == null ? null : ExceptionDispatchInfo.Capture(exception);
        RunContinuations();
        return true;
    }

    public void ContinueWith(Action continuation)
    {
        if (IsCompleted)
            continuation();
        else
            _continuations += continuation;
    }

    public readonly void ThrowUnlessSucceeded(string pendingMessage)
    {
        // Comes first so that a cancellation that brought its own exception rethrows that one; a
        // bare cancellation gets a new one below.
        _exception?.Throw();
        if (Status == AwaiterStatus.Canceled)
            throw new OperationCanceledException();
        if (Status == AwaiterStatus.pending)
            throw new NotSupportedException(pendingMessage);
    }

    // The first failure reaches the completing caller, but only after every waiter has had its turn.
    private void RunContinuations()
    {
        // Detached first, so the finished task no longer holds on to its waiters.
        Action? continuations = _continuations;
        _continuations = null;
        Exception? firstFailure = null;
        foreach (Action continuation in Delegate.EnumerateInvocationList(continuations))
        {
            try
            {
                continuation();
            }
            catch (Exception error)
            {
                if (firstFailure == null)
                    firstFailure = error;
                else
                    Debug.LogException(error);
            }
        }
        if (firstFailure != null)
            ExceptionDispatchInfo.Throw(firstFailure);
    }
}
