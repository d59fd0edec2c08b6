namespace Engine.Graphics;

/// <summary>A run of values in an array that is kept and only ever grows.</summary>
internal struct GrowingArray<T>
{
    private T[]? _items;

    public int Count { readonly get; private set; }
    public readonly Span<T> Values => new(_items, 0, Count);

    public void Clear() => Count = 0;

    public void Assign(ReadOnlySpan<T> values)
    {
        Clear();
        values.CopyTo(Append(values.Length));
    }

    public void Add(in T value) => Append(1)[0] = value;

    /// <summary>Makes room for more values at the end. The room holds whatever stood there before.</summary>
    public Span<T> Append(int count)
    {
        int start = Count;
        Count += count;
        Reserve(Count);
        return new(_items, start, count);
    }

    /// <summary>Makes room for that many values in all.</summary>
    public void Reserve(int count)
    {
        if (_items is null || count > _items.Length)
            Array.Resize(ref _items, Math.Max(count, (_items?.Length ?? 0) * 2));
    }

    /// <summary>Empties the run and lets go of what its values referred to.</summary>
    public void Forget()
    {
        Values.Clear();
        Clear();
    }
}
