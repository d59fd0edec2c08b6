using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine.Audio;

/// <summary>Decodes WAV, Ogg Vorbis and MP3, told apart by their first bytes. Any thread.</summary>
internal static class SoundFile
{
    private const int WholeNumbers = 1;
    private const int Floats = 3;
    private const int Extensible = 0xFFFE;

    /// <exception cref="InvalidDataException">The file is of another kind, or damaged.</exception>
    public static Samples Decode(byte[] file) => (Samples)Open(file, streamed: false);

    /// <param name="streamed">Leaves a compressed file as it is. A WAV file is no smaller than its sound, and is always read whole.</param>
    /// <inheritdoc cref="Decode"/>
    public static Sound Open(byte[] file, bool streamed)
    {
        try
        {
            Sound sound = SoundDecoder.Open(file) switch
            {
                { } decoder when streamed => new StreamedSound(file, decoder.CountFrames(), decoder.Channels, decoder.Rate),
                { } decoder => ReadAll(decoder),
                null when file.AsSpan().StartsWith("RIFF"u8) && file.AsSpan(8).StartsWith("WAVE"u8) => DecodeWav(file),
                null => throw new InvalidDataException("it is no WAV, Ogg or MP3 file"),
            };
            return sound.FrameCount > 0 ? sound : throw new InvalidDataException("it holds no sound");
        }
        catch (Exception e) when (e is not InvalidDataException)
        {
            throw new InvalidDataException($"the sound is damaged ({e.Message})", e);
        }
    }

    private static Samples ReadAll(SoundDecoder decoder)
    {
        List<short> values = [];
        var block = new float[4096 * decoder.Channels];
        for (int count; (count = decoder.Read(block, 0)) > 0;)
        {
            Sound.Check((values.Count + count) / decoder.Channels, decoder.Channels, decoder.Rate);
            foreach (float sample in block.AsSpan(0, count))
                values.Add(Sound.ToValue(sample));
        }
        return new Samples([.. values], decoder.Channels, decoder.Rate);
    }

    private static Samples DecodeWav(ReadOnlySpan<byte> file)
    {
        ReadOnlySpan<byte> format = Chunk(file, "fmt "u8), data = Chunk(file, "data"u8);
        int coding = Word(format, 0) == Extensible ? Word(format, 24) : Word(format, 0);
        int channels = Word(format, 2), width = Word(format, 14) / 8;
        if ((coding, width) is not ((WholeNumbers, >= 1 and <= 4) or (Floats, 4)) || channels == 0)
            throw new InvalidDataException($"WAV coding {coding} with {width * 8} bits and {channels} channels is not supported");

        Samples samples = Samples.Silence(data.Length / width / channels, channels, BinaryPrimitives.ReadInt32LittleEndian(format[4..]));
        if (width == sizeof(short) && BitConverter.IsLittleEndian)
        {
            MemoryMarshal.Cast<byte, short>(data)[..samples.Values.Length].CopyTo(samples.Values);
            return samples;
        }

        for (int i = 0; i < samples.Values.Length; i++)
        {
            ReadOnlySpan<byte> value = data.Slice(i * width, width);
            samples.Values[i] = coding == Floats ? Sound.ToValue(BinaryPrimitives.ReadSingleLittleEndian(value))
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
