using Engine.Assets;
using NLayer;
using NVorbis;

namespace Engine.Audio;

/// <summary>A running decoder of an Ogg Vorbis or MP3 file. It meets damage with whatever exception that happens to cause.</summary>
/// <param name="CountFrames">What the file claims; finding it may take a pass over the whole file.</param>
/// <param name="Read">Fills an array from an offset on, and answers the number of values; 0 at the end.</param>
internal sealed record SoundDecoder(int Channels, int Rate, Func<long> CountFrames, Func<float[], int, int> Read, Action<TimeSpan> Seek)
{
    /// <summary>Null for a file of another kind.</summary>
    public static SoundDecoder? Open(ByteSection file)
    {
        Span<byte> start = stackalloc byte[4];
        file.Read(0, start);
        return start switch
        {
            [(byte)'O', (byte)'g', (byte)'g', (byte)'S'] => Of(new VorbisReader(file.ToStream())),
            [(byte)'I', (byte)'D', (byte)'3', _] or [0xFF, >= 0xE0, _, _] => Of(new MpegFile(file.ToStream())),
            _ => null,
        };
    }

    private static SoundDecoder Of(VorbisReader ogg) => new(
        ogg.Channels,
        ogg.SampleRate,
        () => ogg.TotalSamples,
        (block, at) => ogg.ReadSamples(block, at, block.Length - at),
        time => ogg.TimePosition = time);

    private static SoundDecoder Of(MpegFile mp3) => new(
        mp3.Channels,
        mp3.SampleRate,
        () => (long)Math.Round(mp3.Duration.TotalSeconds * mp3.SampleRate),
        (block, at) => mp3.ReadSamples(block, at, block.Length - at),
        time => mp3.Time = time);
}
