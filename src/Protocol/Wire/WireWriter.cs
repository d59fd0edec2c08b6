using System.Buffers;
using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Protocol;

/// <summary>
/// Writes the wire format into a buffer that grows and can be reused. It takes one pass: a block's length is filled in after
/// its content, so nothing is measured beforehand.
/// </summary>
public sealed class WireWriter(int capacity = 256)
{
    private const int LongestNumber = 10;
    private const int LongestLength = 5;

    internal byte[] Buffer = new byte[capacity];
    internal int Position;

    /// <summary>What has been written; valid until the next write.</summary>
    public ReadOnlySpan<byte> Written => Buffer.AsSpan(0, Position);

    public void Clear() => Position = 0;

    /// <param name="tag">The field's number times 8 plus its wire type.</param>
    public void WriteTag(uint tag) => WriteUInt64(tag);

    public void WriteUInt32(uint value) => WriteUInt64(value);

    public void WriteUInt64(ulong value)
    {
        Reserve(LongestNumber);
        Position = Number(Buffer, Position, value);
    }

    public void WriteInt32(int value) => WriteInt64(value);

    public void WriteInt64(long value) => WriteUInt64((ulong)value);

    public void WriteSInt32(int value) => WriteUInt64(ZigZag(value));

    public void WriteBool(bool value) => WriteUInt64(value ? 1u : 0u);

    public void WriteFloat(float value)
    {
        Reserve(sizeof(float));
        Position = Float(Buffer, Position, value);
    }

    public void WriteString(string value) => Position = String(Position, value, 0);

    public void WriteBytes(byte[] value)
    {
        WriteUInt64((uint)value.Length);
        Reserve(value.Length);
        value.CopyTo(Buffer, Position);
        Position += value.Length;
    }

    public void WriteMessage(IMessage value)
    {
        int start = BeginBlock();
        value.WriteTo(this);
        EndBlock(start);
    }

    /// <summary>Begins a packed list or a map entry. The result is for <see cref="EndBlock"/>.</summary>
    public int BeginBlock() => Open(Reserve(1));

    public void EndBlock(int start) => Close(start, 0);

    // The rest serves the generated classes. They keep the array and the position in locals, and reserve room once for all the
    // numbers that may still follow in the message. Whatever takes a "room" may replace the array.

    internal static uint ZigZag(int value) => (uint)(value << 1 ^ value >> 31);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static int Number(byte[] buffer, int position, ulong value)
    {
        if (value >= 0x80)
            return LongNumber(buffer, position, value);
        buffer[position] = (byte)value;
        return position + 1;
    }

    internal static int Float(byte[] buffer, int position, float value)
    {
        BinaryPrimitives.WriteSingleLittleEndian(buffer.AsSpan(position), value);
        return position + sizeof(float);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal int Reserve(int room)
    {
        if (Buffer.Length - Position < room)
            Grow(room);
        return Position;
    }

    internal int String(int position, string value, int room)
    {
        Position = position;
        if (value.Length < 0x80)
        {
            // Most likely the length fits one byte, so the text is not measured first.
            int start = Open(Reserve(1 + 3 * value.Length));
            bool isAscii = Ascii.FromUtf16(value, Buffer.AsSpan(start), out int plain) == OperationStatus.Done;
            Position = start + plain;
            if (!isAscii)
                Position += Encoding.UTF8.GetBytes(value.AsSpan(plain), Buffer.AsSpan(Position));
            return Close(start, room);
        }

        int length = Encoding.UTF8.GetByteCount(value);
        Reserve(LongestLength + length + room);
        position = Number(Buffer, position, (uint)length);
        return position + Encoding.UTF8.GetBytes(value, 0, value.Length, Buffer, position);
    }

    /// <summary>Leaves one byte for a block's length, which is enough for most, and returns where the content starts.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal int Open(int position) => Position = position + 1;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal int Close(int start, int room)
    {
        int length = Position - start;
        if (length < 0x80)
            Buffer[start - 1] = (byte)length;
        else
            InsertLongLength(start, length);
        return Reserve(room);
    }

    private static int LongNumber(byte[] buffer, int position, ulong value)
    {
        do
        {
            buffer[position++] = (byte)(value | 0x80);
            value >>= 7;
        }
        while (value >= 0x80);
        buffer[position] = (byte)value;
        return position + 1;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private void InsertLongLength(int start, int length)
    {
        int extra = WireSize.OfUInt32((uint)length) - 1;
        Reserve(extra);
        Buffer.AsSpan(start, length).CopyTo(Buffer.AsSpan(start + extra));
        LongNumber(Buffer, start - 1, (uint)length);
        Position += extra;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private void Grow(int room) => Array.Resize(ref Buffer, Math.Max(Buffer.Length * 2, Position + room));
}
