using System.Collections.Concurrent;

namespace Engine.Audio;

/// <summary>Adds all voices up to stereo, on the device's thread, so that music goes on through a long frame.</summary>
internal sealed class Mixer
{
    public const int Rate = 48_000;

    // Mixing may wait for the disk that music is read from, so nobody may wait for the mixing.
    private readonly ConcurrentQueue<Voice> _added = [];
    private readonly List<Voice> _voices = [];

    /// <summary>Null without a device: nothing is mixed then.</summary>
    public static Mixer? Current { get; set; }

    public void Add(Voice voice) => _added.Enqueue(voice);

    public void Mix(Span<float> block)
    {
        block.Clear();
        while (_added.TryDequeue(out Voice? voice))
            _voices.Add(voice);
        for (int i = _voices.Count - 1; i >= 0; i--)
        {
            if (!_voices[i].MixInto(block))
                _voices.RemoveAt(i);
        }

        foreach (ref float sample in block)
            sample = Math.Clamp(sample, -1, 1);
    }
}
