using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Graphics;

/// <summary>A set of small numbers, one bit each.</summary>
internal sealed class BitSet
{
    private const int UsualCount = 2048;

    private ulong[] _words = new ulong[UsualCount / 64];

    public bool Any => _words.AsSpan().ContainsAnyExcept(0ul);

    public void Add(int number) => _words[number >> 6] |= 1ul << number;

    public bool Contains(int number) => (_words[number >> 6] >> number & 1) != 0;

    /// <summary>Empties the set and makes room for the numbers below <paramref name="count"/>.</summary>
    public void Reset(int count)
    {
        if (count > _words.Length * 64)
            _words = new ulong[count / 32 + 1];
        Array.Clear(_words);
    }

    /// <summary>Goes through the numbers in rising order, and takes each out.</summary>
    public Taker Take() => new(_words);

    public ref struct Taker(ulong[] words)
    {
        private int _word = -1;
        private ulong _bits;

        public readonly int Current => (_word << 6) + BitOperations.TrailingZeroCount(_bits);

        public readonly Taker GetEnumerator() => this;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public bool MoveNext()
        {
            _bits &= _bits - 1;
            while (_bits == 0 && _word + 1 < words.Length)
            {
                _word++;
                _bits = words[_word];
                words[_word] = 0;
            }
            return _bits != 0;
        }
    }
}
