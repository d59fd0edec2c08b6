namespace glib;

/// <summary>Whether and how a <see cref="GTask"/> has ended.</summary>
public enum AwaiterStatus
{
    pending,
    Succeeded,
    Faulted,
    Canceled,
}
