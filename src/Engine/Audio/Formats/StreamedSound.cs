namespace Engine.Audio;

/// <summary>A sound that stays in its file, and is read block by block as it plays.</summary>
internal abstract class StreamedSound(long frames, int channels, int rate) : Sound(frames, channels, rate)
{
    protected const int BlockFrames = 4096;

    private readonly short[] _block = new short[BlockFrames * channels];
    private int _blockNumber = -1;

    public sealed override ReadOnlySpan<short> From(int frame)
    {
        if (frame / BlockFrames != _blockNumber)
        {
            _blockNumber = frame / BlockFrames;
            Array.Clear(_block);
            try
            {
                ReadBlock(_blockNumber, _block);
            }
            catch (Exception)
            {
                // This may be the device's thread, where an exception would end the process. A damaged stretch is silent.
            }
        }
        return _block.AsSpan(frame % BlockFrames * Channels);
    }

    public abstract override Sound ForOneReader();

    /// <summary>Fills the block with that number, as far as the sound goes.</summary>
    protected abstract void ReadBlock(int number, Span<short> block);
}
