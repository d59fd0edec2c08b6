using Engine.Time;

namespace Engine.Audio;

/// <summary>One play of a sound inside the mixer. The main thread writes the settings, the device's thread moves the playhead.</summary>
internal sealed class Voice(Sound sound, double startSeconds)
{
    // Volumes glide over the whole range in 5 ms: a jump would be heard as a click.
    private const float GlideAFrame = 1 / (0.005f * Mixer.Rate);

    private const double LongestDelay = 0.3;

    public volatile float Volume;
    public volatile float Speed;
    public volatile bool Loops;

    /// <summary>Its source has stopped; it fades out and ends.</summary>
    public volatile bool IsReleased;

    private readonly double _due = GameClock.RealNowAsDouble;
    private double _position = startSeconds * sound.Rate;
    private float? _gain;

    // The frames on both sides of the playhead are kept, so that a streamed sound is only ever read forwards.
    private Frame _here = new(-1), _next = new(-1);

    /// <summary>Adds its share to a stereo block; answers whether it goes on.</summary>
    public bool MixInto(Span<float> block)
    {
        int frames = sound.FrameCount;
        double step = (double)Speed * sound.Rate / Mixer.Rate;
        bool loops = Loops, isReleased = IsReleased;
        float goal = isReleased ? 0 : Volume;

        // While the disk holds the device up, many sounds may fall due. They must not all begin at once afterwards.
        if (_gain is null && GameClock.RealNowAsDouble - _due is > LongestDelay and var delay)
            _position += delay * Speed * sound.Rate;

        // What begins in the middle of its sound, as after a pause, fades in.
        float gain = _gain ?? (_position > 0 ? 0 : goal);
        for (int i = 0; i < block.Length; i += 2, _position += step)
        {
            if (_position >= frames)
            {
                if (!loops)
                    return false;
                _position %= frames;
            }

            int frame = (int)_position;
            if (frame != _here.Number)
            {
                _here = frame == _next.Number ? _next : Read(frame);
                _next = Read(frame + 1 < frames ? frame + 1 : loops ? 0 : frame);
            }

            float between = (float)(_position - frame);
            gain += Math.Clamp(goal - gain, -GlideAFrame, GlideAFrame);
            block[i] += float.Lerp(_here.Left, _next.Left, between) * gain / Sound.FullScale;
            block[i + 1] += float.Lerp(_here.Right, _next.Right, between) * gain / Sound.FullScale;
        }

        _gain = gain;
        return !isReleased || gain > 0;
    }

    private Frame Read(int number)
    {
        ReadOnlySpan<short> values = sound.From(number);
        return new Frame(number, values[0], values[Math.Min(1, sound.Channels - 1)]);
    }

    private readonly record struct Frame(int Number, short Left = 0, short Right = 0);
}
