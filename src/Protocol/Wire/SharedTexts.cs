/*
 * Turns UTF-8 ranges of one input into strings through a table of 1024 slots. Get hashes the bytes
 * to a slot, compares them with the range recorded there, and on a mismatch decodes and overwrites
 * it. Slots hold offsets, not copies, so the input must not change meanwhile.
 */
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Unicode;

namespace Protocol;

/// <summary>Remembers recent short texts of one input, and gives the same object again where the same bytes come again.</summary>
internal sealed class SharedTexts(byte[] input)
{
    private const int SlotBits = 10;
    private const int LongestShared = 64;
    private const int LongestOnStack = 256;
    private const uint Mixer = 0x9E3779B1;

    private readonly Seen[] _seen = new Seen[1 << SlotBits];

    public static string Decode(ReadOnlySpan<byte> bytes) => Ascii.IsValid(bytes) ? Encoding.Latin1.GetString(bytes) : DecodeWide(bytes);

    public string Get(int start, int length)
    {
        ReadOnlySpan<byte> bytes = input.AsSpan(start, length);
        // Empty ranges must leave here: they would match an unused slot, whose Text is null, and
        // Hash reads bytes[0].
        if (length is 0 or > LongestShared)
            return Decode(bytes);

        ref Seen seen = ref _seen[Hash(bytes) >> (32 - SlotBits)];
        if (!bytes.SequenceEqual(input.AsSpan(seen.Start, seen.Length)))
            seen = new Seen(Decode(bytes), start, length);
        return seen.Text;
    }

    // One pass over the bytes, where UTF8.GetString makes two.
    private static string DecodeWide(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length > LongestOnStack)
            return Encoding.UTF8.GetString(bytes);
        // One char per byte suffices: UTF-8 spends two bytes or more on a non-ASCII char, and four
        // on a surrogate pair.
        Span<char> text = stackalloc char[bytes.Length];
        Utf8.ToUtf16(bytes, text, out _, out int length);
        return new string(text[..length]);
    }

    private static uint Hash(ReadOnlySpan<byte> bytes)
    {
        uint hash = (uint)bytes.Length * Mixer;
        if (bytes.Length < 4)
            return (hash ^ bytes[0] ^ (uint)bytes[^1] << 8) * Mixer;
        // Samples start, middle and end, overlapping below 12 bytes; a collision only costs a
        // decode, because Get compares all bytes.
        hash = (hash ^ MemoryMarshal.Read<uint>(bytes)) * Mixer;
        hash = (hash ^ MemoryMarshal.Read<uint>(bytes[((bytes.Length - 4) / 2)..])) * Mixer;
        return (hash ^ MemoryMarshal.Read<uint>(bytes[^4..])) * Mixer;
    }

    private readonly record struct Seen(string Text, int Start, int Length);
}
