/*
 * Keeps finished bool and int tasks in static fields, so callers can return them without calling
 * GTask.FromResult each time.
 */
namespace glib;

/// <summary>Ready-made results.</summary>
public static class CompletedTasks
{
    public static readonly GTask<bool> True = GTask.FromResult(true);
    public static readonly GTask<bool> False = GTask.FromResult(false);
    public static readonly GTask<int> Zero = GTask.FromResult(0);
    public static readonly GTask<int> MinusOne = GTask.FromResult(-1);
    public static readonly GTask<int> One = GTask.FromResult(1);
}
