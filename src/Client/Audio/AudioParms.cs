/// <summary>What to play and how. The setters answer the same object, so that calls chain.</summary>
public sealed class AudioParms(string? name)
{
    public string? name = name;
    public AudioType type;

    /// <summary>For the caller's own use; playback does not read it.</summary>
    public float duration;

    /// <summary>Seconds before the play begins.</summary>
    public float delay;
    public bool loop;
    public float pitch = 1;

    public AudioParms() : this("")
    {
    }

    public AudioParms Type(AudioType type) => Set(out this.type, type);

    public AudioParms Duration(float duration) => Set(out this.duration, duration);

    public AudioParms Delay(float delay) => Set(out this.delay, delay);

    public AudioParms Pitch(float pitch) => Set(out this.pitch, pitch);

    public AudioParms Loop() => Set(out loop, true);

    public void Dispose() => name = null;

    private AudioParms Set<T>(out T field, T value)
    {
        field = value;
        return this;
    }
}
