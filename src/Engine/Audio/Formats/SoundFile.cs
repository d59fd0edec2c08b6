using System.Buffers.Binary;
using NLayer;
using NVorbis;

namespace Engine.Audio;

/// <summary>Decodes WAV, Ogg Vorbis and MP3, told apart by their first bytes. Any thread.</summary>
internal static class SoundFile
{
    private const int WholeNumbers = 1;
    private const int Floats = 3;
    private const int Extensible = 0xFFFE;

    /// <exception cref="InvalidDataException">The file is of another kind, or damaged.</exception>
    public static Samples Decode(byte[] file)
    {
        try
        {
            Samples samples = file switch
            {
                [(byte)'R', (byte)'I', (byte)'F', (byte)'F', _, _, _, _, (byte)'W', (byte)'A', (byte)'V', (byte)'E', ..] => DecodeWav(file),
                [(byte)'O', (byte)'g', (byte)'g', (byte)'S', ..] => DecodeOgg(file),
                [(byte)'I', (byte)'D', (byte)'3', ..] or [0xFF, >= 0xE0, ..] => DecodeMp3(file),
                _ => throw new InvalidDataException("it is no WAV, Ogg or MP3 file"),
            };
            return samples.FrameCount > 0 ? samples : throw new InvalidDataException("it holds no sound");
        }
        catch (Exception e) when (e is not InvalidDataException)
        {
            // The decoders meet damage with whatever exception it happens to cause.
            throw new InvalidDataException($"the sound is damaged ({e.Message})", e);
        }
    }

    private static Samples DecodeOgg(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        return ReadAll(block => reader.ReadSamples(block, 0, block.Length), reader.Channels, reader.SampleRate);
    }

    private static Samples DecodeMp3(byte[] file)
    {
        using var reader = new MpegFile(new MemoryStream(file));
        return ReadAll(block => reader.ReadSamples(block, 0, block.Length), reader.Channels, reader.SampleRate);
    }

    private static Samples ReadAll(Func<float[], int> read, int channels, int rate)
    {
        List<short> values = [];
        var block = new float[4096 * channels];
        for (int count; (count = read(block)) > 0;)
        {
            Samples.Check(values.Count + count, channels, rate);
            foreach (float sample in block.AsSpan(0, count))
                values.Add(Samples.ToValue(sample));
        }
        return new Samples([.. values], channels, rate);
    }

    private static Samples DecodeWav(ReadOnlySpan<byte> file)
    {
        ReadOnlySpan<byte> format = Chunk(file, "fmt "u8), data = Chunk(file, "data"u8);
        int coding = Word(format, 0) == Extensible ? Word(format, 24) : Word(format, 0);
        int channels = Word(format, 2), width = Word(format, 14) / 8;
        if ((coding, width) is not ((WholeNumbers, >= 1 and <= 4) or (Floats, 4)) || channels == 0)
            throw new InvalidDataException($"WAV coding {coding} with {width * 8} bits and {channels} channels is not supported");

        Samples samples = Samples.Silence(data.Length / width / channels, channels, BinaryPrimitives.ReadInt32LittleEndian(format[4..]));
        for (int i = 0; i < samples.Values.Length; i++)
        {
            ReadOnlySpan<byte> value = data.Slice(i * width, width);
            samples.Values[i] = coding == Floats ? Samples.ToValue(BinaryPrimitives.ReadSingleLittleEndian(value))
                : width == 1 ? (short)((value[0] - 128) << 8)
                : BinaryPrimitives.ReadInt16LittleEndian(value[^2..]);
        }
        return samples;
    }

    // Recorders that were cut off leave a length beyond the end of the file; what is there counts.
    private static ReadOnlySpan<byte> Chunk(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        for (ReadOnlySpan<byte> rest = file[12..]; rest.Length >= 8;)
        {
            int length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]), rest.Length - 8);
            if (rest.StartsWith(name))
                return rest.Slice(8, length);
            rest = rest[Math.Min(8 + length + length % 2, rest.Length)..];
        }
        throw new InvalidDataException("the WAV file lacks its format or its data");
    }

    private static int Word(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt16LittleEndian(bytes[at..]);
}
