namespace Engine.Audio;

/// <summary>Records one channel into a clip of fixed length.</summary>
public static class Microphone
{
    private static Samples? _target;
    private static bool _loops;

    static Microphone() => GameLoop.Resetting += () => Device = null;

    /// <summary>Null on a machine without sound. Changing it ends the capture.</summary>
    public static ICaptureDevice? Device
    {
        get;
        set
        {
            End();
            field = value;
        }
    }

    /// <summary>Turns false by itself when a clip that does not loop is full.</summary>
    public static bool IsCapturing => _target != null;

    /// <summary>The frame of the clip that is written next; 0 unless capturing.</summary>
    public static int Position { get; private set; }

    /// <summary>Begins a capture, in place of a running one, and answers the clip that it fills; null without a device.</summary>
    /// <param name="loop">Whether a full clip is written over from its beginning.</param>
    public static SoundClip? Start(bool loop, int seconds, int rate)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(seconds);
        Samples samples = Samples.Silence((long)seconds * rate, 1, rate);
        End();
        if (Device?.Open(rate) != true)
            return null;

        (_target, _loops) = (samples, loop);
        return new SoundClip(samples) { Name = nameof(Microphone) };
    }

    public static void End()
    {
        if (IsCapturing)
            Device!.Close();
        _target = null;
        Position = 0;
    }

    internal static void Collect()
    {
        if (!IsCapturing)
            return;

        Span<float> block = stackalloc float[1024];
        while (_target != null && Device!.Read(block[..Math.Min(block.Length, _target.FrameCount - Position)]) is > 0 and var count)
        {
            _target.Write(Position, block[..count]);
            Position = (Position + count) % _target.FrameCount;
            if (Position == 0 && !_loops)
                End();
        }
    }
}
