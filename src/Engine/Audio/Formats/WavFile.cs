using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Engine.Assets;

namespace Engine.Audio;

/// <summary>
/// The sound in a WAV file: whole numbers, each in one to four bytes that it fills from the highest bit down, or floats. Any thread.
/// </summary>
internal sealed class WavFile
{
    private const int WholeNumbers = 1;
    private const int Floats = 3;
    private const int Extensible = 0xFFFE;
    private const int ChunkHead = 8;
    private const int FormatBytes = 26;

    private readonly ByteSection _data;
    private readonly int _coding;
    private readonly int _width;

    private WavFile(ByteSection file)
    {
        Span<byte> format = stackalloc byte[FormatBytes];
        int length = Chunk(file, "fmt "u8).Read(0, format);
        _data = Chunk(file, "data"u8);
        _coding = Word(format, 0) == Extensible && length == FormatBytes ? Word(format, 24) : Word(format, 0);
        _width = (Word(format, 14) + 7) / 8;
        Channels = Word(format, 2);
        Rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        if ((_coding, _width) is not ((WholeNumbers, >= 1 and <= 4) or (Floats, 4)) || Channels == 0)
            throw new InvalidDataException($"WAV coding {_coding} with {_width * 8} bits and {Channels} channels is not supported");
    }

    public int Channels { get; }

    public int Rate { get; }

    public long FrameCount => _data.Length / _width / Channels;

    /// <summary>Null for a file of another kind.</summary>
    /// <exception cref="InvalidDataException">The file is damaged, or in a coding that nobody uses.</exception>
    public static WavFile? Open(ByteSection file)
    {
        Span<byte> start = stackalloc byte[12];
        file.Read(0, start);
        return start.StartsWith("RIFF"u8) && start.EndsWith("WAVE"u8) ? new WavFile(file) : null;
    }

    public Samples ReadAll()
    {
        Samples samples = Samples.Silence(FrameCount, Channels, Rate);
        Read(0, samples.Values);
        return samples;
    }

    /// <summary>Fills the span with the values from a frame on, as far as the sound goes.</summary>
    public void Read(long frame, Span<short> values)
    {
        long start = frame * Channels * _width;
        if (_width == sizeof(short) && BitConverter.IsLittleEndian)
        {
            _data.Read(start, MemoryMarshal.AsBytes(values));
            return;
        }

        Span<byte> bytes = stackalloc byte[4096 / _width * _width];
        while (!values.IsEmpty && _data.Read(start, bytes) / _width is > 0 and var read)
        {
            int count = Math.Min(read, values.Length);
            for (int i = 0; i < count; i++)
                values[i] = ToValue(bytes.Slice(i * _width, _width));
            values = values[count..];
            start += count * _width;
        }
    }

    // Recorders that were cut off leave a length beyond the end of the file; what is there counts.
    private static ByteSection Chunk(ByteSection file, ReadOnlySpan<byte> name)
    {
        Span<byte> head = stackalloc byte[ChunkHead];
        for (long at = 12; file.Read(at, head) == ChunkHead;)
        {
            uint length = BinaryPrimitives.ReadUInt32LittleEndian(head[4..]);
            at += ChunkHead;
            if (head.StartsWith(name))
                return file.Slice(at, length);
            at += length + length % 2;
        }
        throw new InvalidDataException("the WAV file lacks its format or its data");
    }

    private static int Word(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt16LittleEndian(bytes[at..]);

    private short ToValue(ReadOnlySpan<byte> value) =>
        _coding == Floats ? Sound.ToValue(BinaryPrimitives.ReadSingleLittleEndian(value))
        : _width == 1 ? (short)((value[0] - 128) << 8)
        : BinaryPrimitives.ReadInt16LittleEndian(value[^2..]);
}
