namespace Engine.Audio;

/// <summary>Where the <see cref="Microphone"/> gets its one channel of sound from.</summary>
public interface ICaptureDevice
{
    /// <summary>Begins to capture at that many values a second; false when it cannot.</summary>
    bool Open(int rate);

    /// <summary>Takes what has been captured and not yet read, as far as it fits, and answers the number of values.</summary>
    int Read(Span<float> values);

    void Close();
}
