/// <summary>A growable array that is worked on at both ends. Taking from an empty one gives the default instead of failing.</summary>
public sealed class SmallList<T>
{
    private const int FirstCapacity = 64;

    /// <summary>The storage, null until the first element; its length is the capacity.</summary>
    public T[]? data;

    public int Count;

    /// <summary>Any slot of the storage, also beyond <see cref="Count"/>.</summary>
    public T this[int i]
    {
        get => Slots[i];
        set => Slots[i] = value;
    }

    private T[] Slots => data ?? [];

    public void Clear() => Count = 0;

    public T? First() => Count == 0 ? default : Slots[0];

    public T? Last() => Count == 0 ? default : Slots[Count - 1];

    public void Add(T item) => Insert(item, Count);

    public void AddStart(T item) => Insert(item, 0);

    public void Insert(T item, int index)
    {
        if (index < 0 || index > Count)
            throw new IndexOutOfRangeException();
        if (Count == Slots.Length)
            ResizeArray();

        Array.Copy(Slots, index, Slots, index + 1, Count - index);
        Slots[index] = item;
        Count++;
    }

    public T? RemoveStart() => RemoveAt(0);

    public T? RemoveEnd() => RemoveAt(Count - 1);

    public T? RemoveAt(int index)
    {
        if (Count == 0)
            return default;
        if (index < 0 || index >= Count)
            throw new IndexOutOfRangeException();

        T removed = Slots[index];
        Count--;
        Array.Copy(Slots, index + 1, Slots, index, Count - index);
        Slots[Count] = default!;
        return removed;
    }

    public T? Remove(T item) => IndexOf(item) is >= 0 and int index ? RemoveAt(index) : default;

    public bool Contains(T item) => IndexOf(item) >= 0;

    private int IndexOf(T item) => Array.IndexOf(Slots, item, 0, Count);

    private void ResizeArray() => Array.Resize(ref data, Math.Max(Slots.Length * 2, FirstCapacity));
}
