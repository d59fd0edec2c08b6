namespace Velquin.ContentPacker.Sound;

/// <summary>Reverberation of one channel: echoes that lose their highs as they repeat, then blurred into one another.</summary>
internal sealed class Reverb(float decay, int detune)
{
    private const float Damping = 0.35f;

    // Lengths in samples; primes, so that the echoes never fall together and ring.
    private readonly Echo[] _echoes = [.. new[] { 1009, 1153, 1301, 1447, 1601, 1777 }.Select(length => new Echo(length + detune, decay))];
    private readonly float[][] _blurs = [new float[401 + detune], new float[173 + detune], new float[59]];
    private int _time;

    public float Next(float input)
    {
        float output = 0;
        foreach (var echo in _echoes)
        {
            ref float delayed = ref echo.Line[_time % echo.Line.Length];
            output += delayed / _echoes.Length;
            echo.Dulled = float.Lerp(delayed, echo.Dulled, Damping);
            delayed = input + echo.Dulled * echo.Feedback;
        }
        foreach (float[] blur in _blurs)
        {
            ref float delayed = ref blur[_time % blur.Length];
            float fed = output + delayed / 2;
            output = delayed - fed / 2;
            delayed = fed;
        }
        _time++;
        return output;
    }

    private sealed class Echo(int length, float decay)
    {
        public readonly float[] Line = new float[length];
        public readonly float Feedback = MathF.Pow(0.001f, length / (decay * StereoMix.Rate));
        public float Dulled;
    }
}
