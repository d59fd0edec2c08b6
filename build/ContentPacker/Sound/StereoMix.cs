using System.Runtime.InteropServices;

namespace Velquin.ContentPacker.Sound;

/// <summary>A stereo recording to which notes are added. In one that loops, what rings past the end goes on at the start.</summary>
public sealed class StereoMix(float seconds, bool loops = false)
{
    public const int Rate = 32000;

    private readonly float[][] _channels = [new float[(int)(seconds * Rate)], new float[(int)(seconds * Rate)]];

    private int Length => _channels[0].Length;

    /// <summary>Adds a sound at a time in seconds; pan runs from -1 (left) to 1 (right).</summary>
    public StereoMix Add(float at, float[] sound, float volume = 1, float pan = 0)
    {
        var (right, left) = MathF.SinCos((pan + 1) * MathF.PI / 4);
        int start = (int)(at * Rate);
        int count = loops ? sound.Length : Math.Min(sound.Length, Length - start);
        for (int i = 0; i < count; i++)
        {
            int frame = (start + i) % Length;
            _channels[0][frame] += sound[i] * volume * left;
            _channels[1][frame] += sound[i] * volume * right;
        }
        return this;
    }

    /// <summary>Adds the echo of a hall that takes the given seconds to fall silent.</summary>
    public StereoMix Reverberate(float decay, float share)
    {
        for (int side = 0; side < _channels.Length; side++)
        {
            float[] channel = _channels[side];
            var reverb = new Reverb(decay, detune: side * 19);

            // A loop begins with the echo of its own end.
            for (int i = loops ? Math.Max(0, Length - (int)(2 * decay * Rate)) : Length; i < Length; i++)
                reverb.Next(channel[i]);
            for (int i = 0; i < Length; i++)
                channel[i] += share * reverb.Next(channel[i]);
        }
        return this;
    }

    /// <summary>A 16-bit WAV file whose loudest sample is <paramref name="peak"/>, 1 being full scale.</summary>
    public byte[] ToWav(float peak)
    {
        float gain = peak * short.MaxValue / _channels.Max(channel => channel.Max(MathF.Abs));
        var samples = new short[Length * 2];
        for (int i = 0; i < samples.Length; i++)
        {
            float fadeOut = loops ? 1 : Math.Min(1, (Length - 1 - i / 2) / (0.15f * Length));
            samples[i] = (short)MathF.Round(_channels[i % 2][i / 2] * gain * fadeOut);
        }
        return Wav(MemoryMarshal.AsBytes(samples.AsSpan()));
    }

    private static byte[] Wav(ReadOnlySpan<byte> samples)
    {
        const short uncompressed = 1, channels = 2, bytesPerFrame = 4, bitsPerSample = 16;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        writer.Write(36 + samples.Length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write(uncompressed);
        writer.Write(channels);
        writer.Write(Rate);
        writer.Write(Rate * bytesPerFrame);
        writer.Write(bytesPerFrame);
        writer.Write(bitsPerSample);
        writer.Write("data"u8);
        writer.Write(samples.Length);
        writer.Write(samples);
        return file.ToArray();
    }
}
