namespace Engine.Audio;

/// <summary>Sound in memory: 16-bit values, the channels of each frame side by side.</summary>
internal sealed class Samples
{
    /// <summary>About 25 minutes of stereo; a few kilobytes of a compressed file could otherwise fill the memory.</summary>
    public const int MostValues = 1 << 27;

    public const float FullScale = 32768;

    public Samples(short[] values, int channels, int rate)
    {
        Check(values.Length, channels, rate);
        (Values, Channels, Rate) = (values, channels, rate);
    }

    public short[] Values { get; }

    public int Channels { get; }

    public int Rate { get; }

    public int FrameCount => Values.Length / Channels;

    public static Samples Silence(long frames, int channels, int rate)
    {
        Check(frames * channels, channels, rate);
        return new Samples(new short[frames * channels], channels, rate);
    }

    public static short ToValue(float sample) => (short)Math.Clamp(MathF.Round(sample * FullScale), short.MinValue, short.MaxValue);

    public static void Check(long values, int channels, int rate)
    {
        if (channels is < 1 or > 8 || rate is < 1 or > 384_000 || values is < 0 or > MostValues)
            throw new InvalidDataException($"a sound cannot have {values} values in {channels} channels at {rate} Hz");
    }

    public void Write(int at, ReadOnlySpan<float> samples)
    {
        foreach (float sample in samples)
            Values[at++] = ToValue(sample);
    }
}
