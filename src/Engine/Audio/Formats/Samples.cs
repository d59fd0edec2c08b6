/*
 * Keeps 16-bit values in one array, which WavFile and SoundClip fill in place after Silence has
 * sized it.
 */
namespace Engine.Audio;

/// <summary>A sound that lies whole in memory.</summary>
internal sealed class Samples(short[] values, int channels, int rate) : Sound(values.Length / channels, channels, rate)
{
    public short[] Values => values;

    public static Samples Silence(long frames, int channels, int rate)
    {
        // The constructor checks too, but only after the array exists; this refuses excessive
        // sizes before allocating.
        Check(frames, channels, rate);
        return new Samples(new short[frames * channels], channels, rate);
    }

    public override ReadOnlySpan<short> From(int frame) => values.AsSpan(frame * Channels);

    public void Write(int at, ReadOnlySpan<float> samples)
    {
        foreach (float sample in samples)
            values[at++] = ToValue(sample);
    }
}
