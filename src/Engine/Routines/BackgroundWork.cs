using System.Runtime.CompilerServices;

namespace Engine.Routines;

/// <summary>Work on another thread that a routine can wait for. A failure is logged and leaves no result.</summary>
public sealed class BackgroundWork<T> : Wait
{
    private bool _isDone;

    public BackgroundWork(Func<T?> work, [CallerMemberName] string what = "") => MainThread.RunInBackground(work, Finish, what);

    public override bool IsDone => _isDone;

    public T? Result { get; private set; }

    private void Finish(T? result)
    {
        Result = result;
        _isDone = true;
    }
}
