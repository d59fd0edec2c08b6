using Engine.Assets;

namespace Engine.Audio;

/// <summary>A sound that sources can play: decoded from a file, at once or while it plays, recorded, or streamed from callbacks.</summary>
public sealed class SoundClip : EngineObject, IDecodable<SoundClip>
{
    private const int StreamBlockFrames = 4096;

    private Action<float[]>? _onRead;
    private Action<int>? _onPosition;
    private float[] _block = [];
    private int _streamedFrames;

    internal SoundClip(Sound sound) => Sound = sound;

    /// <summary>In seconds.</summary>
    public float Length => (float)FrameCount / Rate;

    public int Channels => Sound.Channels;

    /// <summary>Frames a second.</summary>
    public int Rate => Sound.Rate;

    public int FrameCount => Sound.FrameCount;

    public bool IsStreamed => _onRead != null || Sound is StreamedSound;

    /// <summary>A clip is whole from its making until it is destroyed.</summary>
    public bool IsLoaded => !IsDestroyed;

    internal Sound Sound { get; }

    /// <summary>The clip of a WAV, Ogg Vorbis or MP3 file; null for other or damaged bytes.</summary>
    public static SoundClip? Decode(byte[] bytes)
    {
        try
        {
            return new SoundClip(SoundFile.Decode(bytes));
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    static SoundClip? IDecodable<SoundClip>.Decode(byte[] bytes, bool readable) => Decode(bytes);

    /// <summary>A clip that asks for its sound while it plays, on the main thread and about a second ahead.</summary>
    /// <param name="onRead">Fills the array with the next values, from -1 to 1.</param>
    /// <param name="onPosition">Hears where reading goes on, counted in single values, not in frames.</param>
    public static SoundClip Streamed(string name, int frames, int channels, int rate, Action<float[]> onRead, Action<int>? onPosition) =>
        new(Samples.Silence(frames, channels, rate)) { Name = name, _onRead = onRead, _onPosition = onPosition };

    /// <summary>Copies values from that frame on, as far as the clip goes, and answers how many.</summary>
    public int Read(Span<float> values, int offset = 0)
    {
        offset = Math.Clamp(offset, 0, FrameCount);
        int count = Math.Min(values.Length, (FrameCount - offset) * Channels);
        for (int i = 0; i < count; i++)
            values[i] = Sound.From(offset + i / Channels)[i % Channels] / Sound.FullScale;
        return count;
    }

    internal void SeekStream(double seconds)
    {
        _streamedFrames = (int)Math.Min(seconds * Rate, FrameCount);
        Guarded.Run(_onPosition, _streamedFrames * Channels, this);
    }

    internal void StreamUntil(double seconds)
    {
        while (_onRead != null && _streamedFrames < Math.Min(seconds * Rate, FrameCount))
        {
            int at = _streamedFrames, frames = Math.Min(StreamBlockFrames, FrameCount - at);
            _streamedFrames += frames;
            Array.Resize(ref _block, frames * Channels);
            Array.Clear(_block);
            Guarded.Run(_onRead, _block, this);
            ((Samples)Sound).Write(at * Channels, _block);
        }
    }
}
