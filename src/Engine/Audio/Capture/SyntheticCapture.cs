using Engine.Time;

namespace Engine.Audio;

/// <summary>A microphone that hears a formula, in step with the game's real clock: for tests and machines without one.</summary>
/// <param name="signal">From seconds since the start to a value from -1 to 1.</param>
public sealed class SyntheticCapture(Func<double, float> signal) : ICaptureDevice
{
    private int _rate;
    private double _openedAt;
    private long _given;

    public bool Open(int rate)
    {
        _rate = rate;
        _openedAt = GameClock.RealNowAsDouble;
        _given = 0;
        return true;
    }

    public int Read(Span<float> values)
    {
        int count = (int)Math.Min(values.Length, Math.Round((GameClock.RealNowAsDouble - _openedAt) * _rate) - _given);
        for (int i = 0; i < count; i++)
            values[i] = signal((double)_given++ / _rate);
        return count;
    }

    public void Close()
    {
    }
}
