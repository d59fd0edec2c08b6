/// <summary>A ring of fixed capacity: index 0 is the oldest item, and adding to a full list drops it.</summary>
public sealed class CircularList<T> : IDisposable
{
    private readonly int _capacity;

    // One slot more than the capacity, so that a full ring and an empty one differ.
    private T[] _items;
    /// <summary>
    /// The slot of the oldest item. The list is empty when it equals _endIndex, the slot that the
    /// next Add writes.
    /// </summary>
    private int _startIndex;
    private int _endIndex;

    public CircularList(int capacity)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(capacity);
        _capacity = capacity;
        _items = CreateNewList();
    }

    public int Capacity => _capacity;

    public int Count => InternalGetCount();

    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => _items[CheckedSlot(index)];
        set => _items[CheckedSlot(index)] = value;
    }

    /// <summary>
    /// With no slots left, Count is 0, and Add and the indexer throw.
    /// </summary>
    public void Dispose()
    {
        Clear();
        _items = [];
    }

    public void Add(T item)
    {
        // Stops a list of capacity 0, which has one slot, and a disposed one, which has none.
        if (_items.Length < 2)
            throw new Exception("CircularList items beyond max length " + _items.Length);

        _items[_endIndex] = item;
        _endIndex = (_endIndex + 1) % _items.Length;
        // The ring was full. With capacity 3, start 0 and end 3, the new item goes to slot 3, the
        // end wraps to 0 and the start moves to 1, so Count stays 3.
        if (_endIndex == _startIndex)
            _startIndex = Slot(1);
    }

    public void Clear()
    {
        Array.Clear(_items);
        _startIndex = _endIndex = 0;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    /// <summary>
    /// Searches from the oldest item, so of equal items Remove takes the oldest.
    /// </summary>
    public int IndexOf(T item)
    {
        for (int i = 0, count = Count; i < count; i++)
        {
            if (EqualityComparer<T>.Default.Equals(_items[Slot(i)], item))
                return i;
        }
        return -1;
    }

    public void CopyTo(T[] array, int arrayIndex)
    {
        // The items may lie in two runs: with 4 slots, start 2 and 3 items, slots 2 and 3 are
        // copied first, then slot 0.
        int beforeWrap = Math.Min(Count, _items.Length - _startIndex);
        Array.Copy(_items, _startIndex, array, arrayIndex, beforeWrap);
        Array.Copy(_items, 0, array, arrayIndex + beforeWrap, Count - beforeWrap);
    }

    public bool Remove(T item)
    {
        int index = IndexOf(item);
        if (index >= 0)
            RemoveAt(index);
        return index >= 0;
    }

    public void RemoveAt(int index)
    {
        if (index < 0 || index >= Count)
            throw new Exception("CircularList remove index out of range");

        int last = Count - 1;
        // Newer items each move one place towards the start, which keeps their order and leaves
        // _startIndex alone.
        for (int i = index; i < last; i++)
            _items[Slot(i)] = _items[Slot(i + 1)];
        _endIndex = Slot(last);
        // Clears the vacated slot, so the ring no longer keeps a reference to its item.
        _items[_endIndex] = default!;
    }

    private T[] CreateNewList() => new T[_capacity + 1];

    /// <summary>
    /// An end before the start means the ring has wrapped: start 2 and end 1 in 4 slots give 1 + 4
    /// - 2 = 3.
    /// </summary>
    private int InternalGetCount() => _endIndex >= _startIndex ? _endIndex - _startIndex : _endIndex + _items.Length - _startIndex;

    private int Slot(int index) => (_startIndex + index) % _items.Length;

    /// <summary>
    /// The check comes before Slot, whose remainder would divide by zero after Dispose.
    /// </summary>
    private int CheckedSlot(int index) =>
        index >= 0 && index < Count ? Slot(index) : throw new Exception("CircularList index out of range");
}
