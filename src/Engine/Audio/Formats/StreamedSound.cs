namespace Engine.Audio;

/// <summary>A sound that stays compressed in memory, and is decoded block by block while it is read.</summary>
internal sealed class StreamedSound(byte[] file, long frames, int channels, int rate) : Sound(frames, channels, rate)
{
    private const int BlockFrames = 4096;

    private readonly float[] _decoded = new float[BlockFrames * channels];
    private readonly short[] _block = new short[BlockFrames * channels];
    private SoundDecoder? _decoder;
    private int _blockNumber = -1;

    public override ReadOnlySpan<short> From(int frame)
    {
        if (frame / BlockFrames != _blockNumber)
            Decode(frame / BlockFrames);
        return _block.AsSpan(frame % BlockFrames * Channels);
    }

    public override Sound ForOneReader() => new StreamedSound(file, FrameCount, Channels, Rate);

    private void Decode(int blockNumber)
    {
        int filled = 0;
        try
        {
            // A new decoder is the one way back to the very first value, on which a seamless loop depends.
            if (_decoder is null || blockNumber == 0)
                (_decoder, _blockNumber) = (SoundDecoder.Open(file)!, -1);
            if (blockNumber != _blockNumber + 1)
                _decoder.Seek(TimeSpan.FromSeconds((blockNumber * BlockFrames + 0.5) / Rate));
            while (filled < _decoded.Length && _decoder.Read(_decoded, filled) is > 0 and var count)
                filled += count;
        }
        catch (Exception)
        {
            // This may be the device's thread, where an exception would end the process. A damaged stretch is silent.
        }

        _blockNumber = blockNumber;
        for (int i = 0; i < _block.Length; i++)
            _block[i] = i < filled ? ToValue(_decoded[i]) : default;
    }
}
