using System.Buffers.Binary;

namespace Protocol;

/// <summary>
/// Reads the wire format from a byte array. This file holds the plain operations, for hand-written messages and for replacements
/// of <see cref="IMessage.MergeFrom"/>. It is a class and no ref struct so that it can be handed to such a replacement.
/// </summary>
public sealed partial class WireReader
{
    public const int MaxDepth = 100;

    internal byte[] Buffer = [];
    internal int Position;

    /// <summary>Where the message that is being read ends.</summary>
    internal int Limit;

    [ThreadStatic]
    private static WireReader? _latest;

    private bool _isInUse;
    private int _depth;
    private uint _lastTag;

    private WireReader()
    {
    }

    /// <summary>The next field's number times 8 plus its wire type, or 0 at the end of the message.</summary>
    public uint ReadTag()
    {
        if (Position >= Limit)
            return _lastTag = 0;
        uint tag = ReadUInt32();
        if (tag < 8)
            throw WireFormatException.InvalidTag(tag);
        return _lastTag = tag;
    }

    public uint ReadUInt32() => UInt32(Buffer, ref Position);

    public ulong ReadUInt64() => UInt64(Buffer, ref Position);

    public int ReadInt32() => (int)ReadUInt32();

    public long ReadInt64() => (long)ReadUInt64();

    public int ReadSInt32() => SInt32(Buffer, ref Position);

    public bool ReadBool() => ReadUInt64() != 0;

    public float ReadFloat() => BinaryPrimitives.ReadSingleLittleEndian(Take(sizeof(float)));

    /// <summary>Invalid UTF-8 becomes the replacement character: a name that was cut in two must not block a login.</summary>
    public string ReadString() => String(Buffer, ref Position, Limit);

    /// <summary>A copy, since callers reuse and wipe the buffers they decode from.</summary>
    public byte[] ReadBytes() => Take(ReadUInt32()).ToArray();

    public void ReadMessage(IMessage message)
    {
        int outer = BeginBlock();
        message.MergeFrom(this);
        EndBlock(outer);
    }

    /// <summary>Limits reading to the block that follows: a packed list or a map entry. The result is for <see cref="EndBlock"/>.</summary>
    public int BeginBlock()
    {
        int outer = Limit;
        Open(Buffer, Position, outer);
        return outer;
    }

    public bool IsAtEndOfBlock => Position >= Limit;

    public void EndBlock(int outer) => Close(Limit, outer);

    /// <summary>Moves past the value of the field whose tag was read last.</summary>
    public void SkipLastField() => Skip(_lastTag);

    internal static void Merge(IMessage message, byte[] data, int offset, int count)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)offset, (uint)data.Length, nameof(offset));
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)count, (uint)(data.Length - offset), nameof(count));

        // A replaced MergeFrom may decode another message meanwhile. A reader that failed stays in use, and so is replaced too.
        WireReader reader = _latest is { _isInUse: false } idle ? idle : _latest = new WireReader();
        reader._isInUse = true;
        reader.Buffer = data;
        reader.Position = offset;
        reader.Limit = offset + count;
        message.MergeFrom(reader);
        if (reader.Position != offset + count)
            throw WireFormatException.Truncated();

        reader.Buffer = null!;
        reader._depth = 0;
        reader._sharedTexts = null;
        reader._isInUse = false;
    }

    private ReadOnlySpan<byte> Take(uint count)
    {
        int start = Position;
        Position = EndOf(count, start, Limit);
        return Buffer.AsSpan(start, (int)count);
    }

    private void Skip(uint tag)
    {
        switch (tag < 8 ? WireType.Invalid : (WireType)(tag & 7))
        {
            case WireType.Varint:
                ReadUInt64();
                break;
            case WireType.Fixed64:
                Take(8);
                break;
            case WireType.Block:
                Take(ReadUInt32());
                break;
            case WireType.StartGroup:
                SkipGroup(tag);
                break;
            case WireType.Fixed32:
                Take(4);
                break;
            default:
                throw WireFormatException.InvalidTag(tag);
        }
    }

    private void SkipGroup(uint startTag)
    {
        if (++_depth > MaxDepth)
            throw WireFormatException.TooDeep();
        uint endTag = startTag & ~7u | (uint)WireType.EndGroup;
        for (uint tag = ReadTag(); tag != endTag; tag = ReadTag())
        {
            if (tag == 0)
                throw WireFormatException.Truncated();
            Skip(tag);
        }
        _depth--;
    }

    private enum WireType
    {
        Varint,
        Fixed64,
        Block,
        StartGroup,
        EndGroup,
        Fixed32,
        Invalid,
    }
}
