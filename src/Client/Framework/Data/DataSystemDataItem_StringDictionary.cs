namespace glib;

/// <summary>An item that holds a map by text key and notifies when an entry takes an unequal value.</summary>
public sealed class DataSystemDataItem_StringDictionary<T>() : DataSystemDataItem_Single<T>(new Dictionary<string, T?>())
{
    public T? this[string key]
    {
        get => Get(key);
        set => Set(key, value);
    }

    private Dictionary<string, T?> Entries => DataAsStringDictionary ?? throw ContainerReplaced();

    public override void Dispose() => Entries.Clear();

    public T? Get(string key) => Entries.GetValueOrDefault(key);

    public void Set(string key, T? value)
    {
        if (Entries.TryGetValue(key, out T? stored) && EqualityComparer<T>.Default.Equals(stored, value))
            return;
        Entries[key] = value;
        Invoke();
    }
}
