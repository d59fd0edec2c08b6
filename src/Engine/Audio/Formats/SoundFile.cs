using Engine.Assets;

namespace Engine.Audio;

/// <summary>Decodes WAV, Ogg Vorbis and MP3, told apart by their first bytes. Any thread.</summary>
internal static class SoundFile
{
    /// <exception cref="InvalidDataException">The file is of another kind, or damaged.</exception>
    public static Samples Decode(byte[] file) => (Samples)Open(new ByteSection(file), streamed: false);

    /// <param name="streamed">Leaves the sound in the file, to be read while it plays.</param>
    /// <inheritdoc cref="Decode"/>
    public static Sound Open(ByteSection file, bool streamed)
    {
        try
        {
            Sound sound = WavFile.Open(file) is { } wav ? OfWav(wav, streamed)
                : SoundDecoder.Open(file) is { } decoder ? OfCompressed(file, decoder, streamed)
                : throw new InvalidDataException("it is no WAV, Ogg or MP3 file");
            return sound.FrameCount > 0 ? sound : throw new InvalidDataException("it holds no sound");
        }
        catch (Exception e) when (e is not InvalidDataException)
        {
            throw new InvalidDataException($"the sound is damaged ({e.Message})", e);
        }
    }

    private static Sound OfWav(WavFile wav, bool streamed) => streamed ? new WavSound(wav) : wav.ReadAll();

    private static Sound OfCompressed(ByteSection file, SoundDecoder decoder, bool streamed) =>
        streamed ? new CompressedSound(file, decoder.CountFrames(), decoder.Channels, decoder.Rate) : ReadAll(decoder);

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
}
