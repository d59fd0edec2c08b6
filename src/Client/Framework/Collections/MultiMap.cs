/// <summary>A sorted map from a key to its values, which keep the order of adding. Lists of removed keys are used again.</summary>
public sealed class MultiMap<T, K> where T : notnull
{
    private const int MaxSpareLists = 101;

    private readonly SortedDictionary<T, List<K>> dictionary = [];
    private readonly Queue<List<K>> queue = new();

    /// <summary>The number of keys.</summary>
    public int Count => dictionary.Count;

    /// <summary>The live list of a key, or null.</summary>
    public List<K>? this[T t] => dictionary.GetValueOrDefault(t);

    public SortedDictionary<T, List<K>> GetDictionary() => dictionary;

    public void Add(T t, K k)
    {
        if (!dictionary.TryGetValue(t, out List<K>? list))
        {
            list = FetchList();
            dictionary[t] = list;
        }
        list.Add(k);
    }

    public KeyValuePair<T, List<K>> First() => dictionary.First();

    public T FirstKey() => First().Key;

    public bool Remove(T t, K k)
    {
        if (this[t] is not { } list || !list.Remove(k))
            return false;
        if (list.Count == 0)
            Remove(t);
        return true;
    }

    public bool Remove(T t)
    {
        if (this[t] is { } list)
            RecycleList(list);
        return dictionary.Remove(t);
    }

    /// <summary>A copy of the values of a key.</summary>
    public K[] GetAll(T t) => this[t]?.ToArray() ?? [];

    public K? GetOne(T t) => this[t] is [K first, ..] ? first : default;

    public bool Contains(T t, K k) => this[t]?.Contains(k) ?? false;

    public bool ContainsKey(T t) => dictionary.ContainsKey(t);

    public void Clear() => dictionary.Clear();

    private List<K> FetchList() => queue.TryDequeue(out List<K>? list) ? list : [];

    private void RecycleList(List<K> list)
    {
        if (queue.Count >= MaxSpareLists)
            return;
        list.Clear();
        queue.Enqueue(list);
    }
}
