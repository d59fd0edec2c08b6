namespace glib;

/// <summary>An item that holds a set and notifies when its contents change.</summary>
public sealed class DataSystemDataItem_HashSet<T>() : DataSystemDataItem_Single<T>(new HashSet<T>())
{
    private HashSet<T> Elements => DataAsHashSet ?? throw ContainerReplaced();

    public void Add(T element)
    {
        if (Elements.Add(element))
            Invoke();
    }

    public void Remove(T element)
    {
        if (Elements.Remove(element))
            Invoke();
    }

    /// <summary>Removes what the predicate accepts, without one everything, and notifies at most once.</summary>
    public void RemoveAll(Predicate<T>? match = null)
    {
        if (Elements.RemoveWhere(match ?? (_ => true)) > 0)
            Invoke();
    }
}
