using System.Runtime.CompilerServices;

namespace Protocol;

// What the generated classes read with. They keep the array, the position and the message's end in locals, which the compiler holds
// in registers. A number is checked against the array's end only; one that runs past its message is noticed when that is closed.
public sealed partial class WireReader
{
    private SharedTexts? _sharedTexts;

    /// <summary>From here on, equal texts become one object. Tables repeat theirs and stay in memory for good.</summary>
    internal void ShareTexts() => _sharedTexts ??= new SharedTexts(Buffer);

    /// <summary>The low 32 bits of a number of any length.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static uint UInt32(byte[] buffer, ref int position)
    {
        int at = position;
        if ((uint)(at + 1) < (uint)buffer.Length)
        {
            uint first = buffer[at];
            if (first < 0x80)
            {
                position = at + 1;
                return first;
            }
            uint second = buffer[at + 1];
            if (second < 0x80)
            {
                position = at + 2;
                return first & 0x7F | second << 7;
            }
        }
        (ulong value, position) = LongNumber(buffer, at);
        return (uint)value;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static ulong UInt64(byte[] buffer, ref int position)
    {
        int at = position;
        if ((uint)at < (uint)buffer.Length && buffer[at] < 0x80)
        {
            position = at + 1;
            return buffer[at];
        }
        (ulong value, position) = LongNumber(buffer, at);
        return value;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static int SInt32(byte[] buffer, ref int position)
    {
        uint value = UInt32(buffer, ref position);
        return (int)(value >> 1) ^ -(int)(value & 1);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal string String(byte[] buffer, ref int position, int end)
    {
        uint length = UInt32(buffer, ref position);
        int start = position;
        position = EndOf(length, start, end);
        return _sharedTexts?.Get(start, (int)length) ?? SharedTexts.Decode(buffer.AsSpan(start, (int)length));
    }

    /// <summary>Enters the block whose length stands at the position, and returns its end.</summary>
    internal int Open(byte[] buffer, int position, int end)
    {
        uint length = UInt32(buffer, ref position);
        if (++_depth > MaxDepth)
            throw WireFormatException.TooDeep();
        Position = position;
        return Limit = EndOf(length, position, end);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void Close(int blockEnd, int outerEnd)
    {
        if (Position != blockEnd)
            throw WireFormatException.Truncated();
        Limit = outerEnd;
        _depth--;
    }

    /// <summary>Skips the value at the position and returns the position after it.</summary>
    internal int Skip(uint tag, int position)
    {
        Position = position;
        Skip(tag);
        return Position;
    }

    /// <summary>How many blocks of this tag follow one another from the position on, so that a list is allocated once.</summary>
    internal int CountBlocks(uint tag, int position)
    {
        byte[] buffer = Buffer;
        int end = Limit;
        int lastStart = end - (tag < 0x80 ? 2 : 3);
        int count = 0;

        // Near the end a number could be cut short, and counting must not fail before the elements in front of it are read.
        while (position <= lastStart && buffer[position] == (byte)(tag < 0x80 ? tag : tag | 0x80))
        {
            position++;
            if (tag >= 0x80 && buffer[position++] != tag >> 7)
                break;
            count++;
            int length = buffer[position++];
            if (length >= 0x80)
            {
                if (position == end || buffer[position] >= 0x80)
                    break;
                length = length & 0x7F | buffer[position++] << 7;
            }
            position += length;
        }
        return count;
    }

    /// <summary>Reads the length of a packed list, makes room for its numbers and returns where it ends.</summary>
    internal int OpenPacked<T>(RepeatedField<T> list, int position, int end) where T : struct
    {
        uint length = UInt32(Buffer, ref position);
        int listEnd = EndOf(length, position, end);
        Position = position;

        int count = 0;
        foreach (byte part in Buffer.AsSpan(position, (int)length))
            count += part < 0x80 ? 1 : 0;
        if (length > 0 && Buffer[listEnd - 1] >= 0x80)
            throw WireFormatException.Truncated();
        list.Reserve(count);
        return listEnd;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static int EndOf(uint length, int start, int limit)
    {
        if (length > (long)limit - start)
            throw WireFormatException.Truncated();
        return start + (int)length;
    }

    // Returns the position too: passed by reference to a method that is not inlined, the caller's local would leave its register.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (ulong Value, int Next) LongNumber(byte[] buffer, int position)
    {
        ulong value = 0;
        for (int shift = 0; shift < 70; shift += 7)
        {
            if ((uint)position >= (uint)buffer.Length)
                throw WireFormatException.Truncated();
            uint part = buffer[position++];
            value |= (ulong)(part & 0x7F) << shift;
            if (part < 0x80)
                return (value, position);
        }
        throw WireFormatException.OverlongNumber();
    }
}
