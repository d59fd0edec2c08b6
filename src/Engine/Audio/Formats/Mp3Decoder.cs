using System.Buffers.Binary;

namespace Engine.Audio;

/// <summary>Gives the sound of an MP3 file block by block as 16-bit little-endian stereo; mono is doubled.</summary>
/// <exception cref="InvalidDataException">The bytes are no sound file.</exception>
public sealed class Mp3Decoder(byte[] file)
{
    private const int FrameBytes = 4;

    private readonly Samples _samples = SoundFile.Decode(file);
    private int _frame;

    public int Rate => _samples.Rate;

    /// <summary>Fills the block with whole frames and answers the number of bytes; 0 at the end.</summary>
    public int Read(Span<byte> block)
    {
        int frames = Math.Min(block.Length / FrameBytes, _samples.FrameCount - _frame), right = Math.Min(1, _samples.Channels - 1);
        for (int i = 0; i < frames; i++, _frame++)
        {
            BinaryPrimitives.WriteInt16LittleEndian(block[(i * FrameBytes)..], _samples.Values[_frame * _samples.Channels]);
            BinaryPrimitives.WriteInt16LittleEndian(block[(i * FrameBytes + 2)..], _samples.Values[_frame * _samples.Channels + right]);
        }
        return frames * FrameBytes;
    }
}
