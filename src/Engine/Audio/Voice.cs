namespace Engine.Audio;

/// <summary>One play of a sound inside the mixer. The main thread writes the settings, the device's thread moves the playhead.</summary>
internal sealed class Voice(Samples samples, double startSeconds)
{
    // Volumes glide over the whole range in 5 ms: a jump would be heard as a click.
    private const float GlideAFrame = 1 / (0.005f * Mixer.Rate);

    public volatile float Volume;
    public volatile float Speed;
    public volatile bool Loops;

    /// <summary>Its source has stopped; it fades out and ends.</summary>
    public volatile bool IsReleased;

    private double _position = startSeconds * samples.Rate;
    private float? _gain;

    /// <summary>Adds its share to a stereo block; answers whether it goes on.</summary>
    public bool MixInto(Span<float> block)
    {
        short[] values = samples.Values;
        int frames = samples.FrameCount, channels = samples.Channels, right = Math.Min(1, channels - 1);
        double step = (double)Speed * samples.Rate / Mixer.Rate;
        bool loops = Loops, isReleased = IsReleased;
        float goal = isReleased ? 0 : Volume, gain = _gain ?? goal;
        for (int i = 0; i < block.Length; i += 2, _position += step)
        {
            if (_position >= frames)
            {
                if (!loops)
                    return false;
                _position %= frames;
            }

            int frame = (int)_position, here = frame * channels, next = (frame + 1 < frames ? frame + 1 : loops ? 0 : frame) * channels;
            float between = (float)(_position - frame);
            gain += Math.Clamp(goal - gain, -GlideAFrame, GlideAFrame);
            block[i] += float.Lerp(values[here], values[next], between) * gain / Samples.FullScale;
            block[i + 1] += float.Lerp(values[here + right], values[next + right], between) * gain / Samples.FullScale;
        }

        _gain = gain;
        return !isReleased || gain > 0;
    }
}
