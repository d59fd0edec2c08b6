using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Protocol;

/// <summary>
/// The dictionary behind a map field. It keeps insertion order, refuses null and allocates nothing while it is empty. A login
/// answer holds thousands of tiny maps; with the library's ordered dictionary it takes a seventh longer to decode.
/// </summary>
public sealed partial class MapField<TKey, TValue> : IDictionary<TKey, TValue>, IReadOnlyDictionary<TKey, TValue> where TKey : notnull
{
    private const int FirstCapacity = 4;
    private const int MostWithoutIndex = 8;

    // No generic library helper (Array.Empty, Array.Resize, spans) touches Entry: those are not precompiled and would slow the login.
    private Entry[]? _entries;

    /// <summary>For each hash bucket, the index of its first entry plus one.</summary>
    private int[]? _buckets;
    private int _count;

    public int Count => _count;

    /// <summary>A copy of the keys.</summary>
    public ICollection<TKey> Keys => this.Select(pair => pair.Key).ToArray();

    /// <summary>A copy of the values.</summary>
    public ICollection<TValue> Values => this.Select(pair => pair.Value).ToArray();

    internal bool IsFull => _count == (_entries?.Length ?? 0);

    public TValue this[TKey key]
    {
        get => TryGetValue(key, out TValue? value) ? value : throw new KeyNotFoundException($"The map has no key {key}.");
        set
        {
            if (value is null)
                throw new ArgumentNullException(nameof(value));
            int index = Find(key);
            if (index < 0)
                index = Append(key);
            _entries![index].Value = value;
        }
    }

    public void Add(TKey key, TValue value)
    {
        if (ContainsKey(key))
            throw new ArgumentException($"The map already has the key {key}.", nameof(key));
        this[key] = value;
    }

    public bool ContainsKey(TKey key) => Find(key) >= 0;

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        int index = Find(key);
        value = index < 0 ? default : _entries![index].Value;
        return index >= 0;
    }

    public bool Remove(TKey key)
    {
        int index = Find(key);
        if (index < 0)
            return false;
        Array.Copy(_entries!, index + 1, _entries!, index, --_count - index);
        _entries![_count] = default;
        Reindex();
        return true;
    }

    public void Clear()
    {
        _entries = null;
        _buckets = null;
        _count = 0;
    }

    public Enumerator GetEnumerator() => new(this);

    internal TKey KeyAt(int index) => _entries![index].Key;

    internal TValue ValueAt(int index) => _entries![index].Value;

    /// <summary>Makes room for so many more: exactly that in an empty map, and never less than doubling otherwise.</summary>
    internal void Reserve(int more)
    {
        var entries = new Entry[_count + Math.Max(more, _count)];
        if (_count > 0)
            Array.Copy(_entries!, entries, _count);
        _entries = entries;
        _buckets = entries.Length > MostWithoutIndex ? new int[entries.Length] : null;
        Reindex();
    }

    private int Find(TKey key)
    {
        if (key is null)
            throw new ArgumentNullException(nameof(key));
        int index = _buckets is null ? _count - 1 : Bucket(key) - 1;
        while (index >= 0 && !EqualityComparer<TKey>.Default.Equals(_entries![index].Key, key))
            index = _buckets is null ? index - 1 : _entries[index].Next;
        return index;
    }

    private int Append(TKey key)
    {
        if (IsFull)
            Reserve(FirstCapacity);
        _entries![_count].Key = key;
        if (_buckets is not null)
            Link(_count);
        return _count++;
    }

    // The high bits choose, so that keys which differ only in their upper half (packed map cells) spread too.
    private ref int Bucket(TKey key) => ref _buckets![(int)((ulong)((uint)key.GetHashCode() * 0x9E3779B1) * (uint)_buckets.Length >> 32)];

    private void Link(int index)
    {
        ref int bucket = ref Bucket(_entries![index].Key);
        _entries[index].Next = bucket - 1;
        bucket = index + 1;
    }

    private void Reindex()
    {
        if (_buckets is null)
            return;
        Array.Clear(_buckets);
        for (int index = 0; index < _count; index++)
            Link(index);
    }

    /// <summary>Walks the entries in the order in which their keys first came.</summary>
    public struct Enumerator(MapField<TKey, TValue> map) : IEnumerator<KeyValuePair<TKey, TValue>>, IDictionaryEnumerator
    {
        private int _index = -1;

        public readonly KeyValuePair<TKey, TValue> Current => new(map.KeyAt(_index), map.ValueAt(_index));

        readonly object IEnumerator.Current => ((IDictionaryEnumerator)this).Entry;

        readonly DictionaryEntry IDictionaryEnumerator.Entry => new(Current.Key, Current.Value);

        readonly object IDictionaryEnumerator.Key => Current.Key;

        readonly object? IDictionaryEnumerator.Value => Current.Value;

        public bool MoveNext() => ++_index < map._count;

        public void Reset() => _index = -1;

        public readonly void Dispose()
        {
        }
    }

    private struct Entry
    {
        public TKey Key;
        public TValue Value;
        public int Next;
    }
}
