/*
 * Keeps the list in the first _count slots of an array and treats the slots behind them as spare
 * room. Add, AddRange and Insert grow the array through Reserve; indexed reads, writes and
 * removals pass through Existing, and stored values through NotNull. Untyped writes cast and throw
 * on a wrong type, while untyped searches and removals treat such a value as absent.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Protocol;

/// <summary>The list behind a repeated field. It refuses null, and allocates nothing while it is empty or being walked.</summary>
public sealed class RepeatedField<T> : IList<T>, IReadOnlyList<T>, IList
{
    private const int FirstCapacity = 4;

    private T[] _items = [];
    private int _count;

    public int Count => _count;

    /// <summary>
    /// Also true for a new list, 0 of 0, which sends the first Add to Reserve.
    /// </summary>
    internal bool IsFull => _count == _items.Length;

    bool ICollection<T>.IsReadOnly => false;

    bool IList.IsReadOnly => false;

    bool IList.IsFixedSize => false;

    bool ICollection.IsSynchronized => false;

    object ICollection.SyncRoot => this;

    public T this[int index]
    {
        get => _items[Existing(index)];
        set => _items[Existing(index)] = NotNull(value);
    }

    object? IList.this[int index]
    {
        get => this[index];
        set => this[index] = (T)value!;
    }

    /// <summary>The elements; valid until the list is changed.</summary>
    public ReadOnlySpan<T> AsSpan() => new(_items, 0, _count);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Add(T item)
    {
        NotNull(item);
        if (IsFull)
            Reserve(FirstCapacity);
        _items[_count++] = item;
    }

    public void AddRange(IEnumerable<T> items)
    {
        // Adding a list to itself walks a copy, since the enumerator reads the live count and
        // would chase its own additions without end.
        foreach (T item in ReferenceEquals(items, this) ? AsSpan().ToArray() : items)
            Add(item);
    }

    public void Insert(int index, T item)
    {
        // As unsigned, a negative index exceeds any count; an index equal to the count is allowed
        // and appends.
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)index, (uint)_count, nameof(index));
        // Add does the null check and the growth; its slot is then overwritten by the shift.
        // Inserting x at 1 into a b c gives a b c x, then a b b c, then a x b c.
        Add(item);
        Array.Copy(_items, index, _items, index + 1, _count - 1 - index);
        _items[index] = item;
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
        Array.Copy(_items, Existing(index) + 1, _items, index, _count - 1 - index);
        // Emptying the freed slot lets go of the removed object.
        _items[--_count] = default!;
    }

    public void Clear()
    {
        // The array stays for reuse, so its references must be wiped here.
        Array.Clear(_items, 0, _count);
        _count = 0;
    }

    public int IndexOf(T item) => Array.IndexOf(_items, item, 0, _count);

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void CopyTo(T[] array, int arrayIndex) => Array.Copy(_items, 0, array, arrayIndex, _count);

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    int IList.Add(object? value)
    {
        Add((T)value!);
        return _count - 1;
    }

    void IList.Insert(int index, object? value) => Insert(index, (T)value!);

    void IList.Remove(object? value)
    {
        if (value is T item)
            Remove(item);
    }

    int IList.IndexOf(object? value) => value is T item ? IndexOf(item) : -1;

    bool IList.Contains(object? value) => value is T item && Contains(item);

    void ICollection.CopyTo(Array array, int index) => Array.Copy(_items, 0, array, index, _count);

    /// <summary>Makes room for so many more: exactly that in an empty list, and never less than doubling otherwise.</summary>
    internal void Reserve(int more)
    {
        if (_items.Length - _count >= more)
            return;
        // A full array of 3 asked for 4 more grows to 7; a full one of 8 grows to 16.
        var items = new T[_count + Math.Max(more, _count)];
        if (_count > 0)
            Array.Copy(_items, items, _count);
        _items = items;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static T NotNull(T item) => item ?? throw new ArgumentNullException(nameof(item));

    /// <summary>
    /// Checks against the count, not the array's length, so spare slots stay out of reach.
    /// </summary>
    private int Existing(int index) => (uint)index < (uint)_count ? index : throw new ArgumentOutOfRangeException(nameof(index));

    /// <summary>Walks the list by index.</summary>
    public struct Enumerator(RepeatedField<T> list) : IEnumerator<T>
    {
        private int _index = -1;

        /// <summary>
        /// Goes through the checked indexer, so reading before the first MoveNext or after the end
        /// throws.
        /// </summary>
        public readonly T Current => list[_index];

        readonly object? IEnumerator.Current => Current;

        public bool MoveNext() => ++_index < list._count;

        public void Reset() => _index = -1;

        public readonly void Dispose()
        {
        }
    }
}
