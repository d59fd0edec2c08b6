using System.Collections;

namespace glib;

/// <summary>How the hot update asks the player and reports failures. After a question the run waits on this object.</summary>
public abstract class WaitAndConfirmInstruction : IEnumerator
{
    /// <summary>The player's last answer.</summary>
    public bool Confirmed { get; protected set; }

    public abstract bool keepWaiting { get; }

    public virtual object? Current => null;

    public virtual bool MoveNext() => keepWaiting;

    public virtual void Reset()
    {
    }

    /// <summary>Asks whether that many bytes may be downloaded.</summary>
    public virtual void DoConfirmAction(int totalSize, string currentVersion, string newVersion)
    {
    }

    /// <summary>Asks whether the files that failed are to be tried again.</summary>
    public virtual void DoConfirmOnFailedAction(int restSize)
    {
    }

    /// <summary>Tells of a failure. It neither begins nor ends a wait.</summary>
    public virtual void DoHandleException(Exception exception)
    {
    }
}
