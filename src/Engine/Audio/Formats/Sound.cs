namespace Engine.Audio;

/// <summary>What a clip holds: 16-bit values, the channels of each frame side by side.</summary>
internal abstract class Sound
{
    /// <summary>About 25 minutes of stereo; a few kilobytes of a compressed file could otherwise fill the memory.</summary>
    public const int MostValues = 1 << 27;

    public const float FullScale = 32768;

    protected Sound(long frames, int channels, int rate)
    {
        Check(frames, channels, rate);
        FrameCount = (int)frames;
        Channels = channels;
        Rate = rate;
    }

    public int FrameCount { get; }

    public int Channels { get; }

    public int Rate { get; }

    public static short ToValue(float sample) => (short)Math.Clamp(MathF.Round(sample * FullScale), short.MinValue, short.MaxValue);

    public static void Check(long frames, int channels, int rate)
    {
        if (channels is < 1 or > 8 || rate is < 1 or > 384_000 || frames < 0 || frames > MostValues / channels)
            throw new InvalidDataException($"a sound cannot have {frames} frames in {channels} channels at {rate} Hz");
    }

    /// <summary>The values from a frame on: that frame at least, and as many more as are at hand. Void after the next call.</summary>
    public abstract ReadOnlySpan<short> From(int frame);

    /// <summary>The same sound for one who reads it while others do, on whatever thread.</summary>
    public virtual Sound ForOneReader() => this;
}
