using Engine.Assets;

namespace Engine.Audio;

/// <summary>An Ogg or MP3 file that is decoded while it plays.</summary>
internal sealed class CompressedSound(ByteSection file, long frames, int channels, int rate) : StreamedSound(frames, channels, rate)
{
    private readonly float[] _decoded = new float[BlockFrames * channels];
    private SoundDecoder? _decoder;
    private int _nextNumber;

    public override Sound ForOneReader() => new CompressedSound(file, FrameCount, Channels, Rate);

    protected override void ReadBlock(int number, Span<short> block)
    {
        // A new decoder is the one way back to the very first value, on which a seamless loop depends.
        if (_decoder is null || number == 0)
        {
            _decoder = SoundDecoder.Open(file)!;
            _nextNumber = 0;
        }
        if (number != _nextNumber)
            _decoder.Seek(TimeSpan.FromSeconds((number * BlockFrames + 0.5) / Rate));
        _nextNumber = number + 1;

        int filled = 0;
        while (filled < block.Length && _decoder.Read(_decoded, filled) is > 0 and var count)
        {
            for (int end = filled + count; filled < end; filled++)
                block[filled] = ToValue(_decoded[filled]);
        }
    }
}
