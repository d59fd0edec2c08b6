using System.Collections;

/// <summary>Something that a routine can yield until it is done.</summary>
public abstract class AssetBundleBaseOperation : IEnumerator
{
    public virtual object? Current => null;

    public abstract bool isDone { get; }

    public virtual bool MoveNext() => !isDone;

    public virtual void Reset()
    {
    }
}
