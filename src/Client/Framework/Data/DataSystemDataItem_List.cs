namespace glib;

/// <summary>An item that holds a list and notifies when its contents change.</summary>
public sealed class DataSystemDataItem_List<T>() : DataSystemDataItem_Single<T>(new List<T>())
{
    private List<T> Elements => DataAsList ?? throw ContainerReplaced();

    public T GetAt(int index) => Elements[index];

    public void Add(T element)
    {
        Elements.Add(element);
        Invoke();
    }

    public void Remove(T element)
    {
        if (Elements.Remove(element))
            Invoke();
    }

    /// <summary>A bad index or a failing listener is logged and goes no further.</summary>
    public void RemoveAt(int index)
    {
        try
        {
            Elements.RemoveAt(index);
            Invoke();
        }
        catch (Exception error)
        {
            Log.Error(error.Message);
        }
    }
}
