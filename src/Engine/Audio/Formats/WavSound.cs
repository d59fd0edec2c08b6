namespace Engine.Audio;

/// <summary>A WAV file that is read while it plays.</summary>
internal sealed class WavSound(WavFile file) : StreamedSound(file.FrameCount, file.Channels, file.Rate)
{
    public override Sound ForOneReader() => new WavSound(file);

    protected override void ReadBlock(int number, Span<short> block) => file.Read((long)number * BlockFrames, block);
}
