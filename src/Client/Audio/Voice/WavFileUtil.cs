/*
 * Saving runs through one open stream in three steps: zeros reserve the header's 44 bytes, the
 * samples go in behind them, and the stream is then rewound so that the header can be filled in
 * from the final length. The content step writes wherever the stream stands, so it has to follow
 * the reservation directly.
 */
using System.Text;
using Engine.Audio;

/// <summary>Writes a clip as a 16-bit WAV file. A position is the number of frames to take; one outside the clip takes them all.</summary>
public static class WavFileUtil
{
    private const int HeaderSize = 44;

    public static void SaveAudioClipToWavFile(SoundClip clip, string saveWavPath, int position)
    {
        using FileStream file = CreateEmptyWavFile(saveWavPath);
        WriteWavFileContent(file, clip, position);
        WriteWavFileHeader(file, clip);
    }

    public static byte[] DumpAudioClipToWavBytes(SoundClip clip, string saveWavPath, int position)
    {
        SaveAudioClipToWavFile(clip, saveWavPath, position);
        return FileEx.ReadAllBytes(saveWavPath);
    }

    /// <summary>An open file with room for the header.</summary>
    public static FileStream CreateEmptyWavFile(string filepath)
    {
        FileStream file = File.Create(filepath);
        file.Write(new byte[HeaderSize]);
        return file;
    }

    public static void WriteWavFileContent(Stream fileStream, SoundClip clip, int position)
    {
        // Position 0, which the recorder passes after a full clip, therefore saves every frame,
        // and so does a position past the end.
        int frames = position >= 1 && position <= clip.FrameCount ? position : clip.FrameCount;
        var samples = new float[frames * clip.Channels];
        clip.Read(samples);

        using BinaryWriter writer = WriterOn(fileStream);
        foreach (float sample in samples)
            writer.Write((short)(sample * short.MaxValue));
    }

    /// <summary>Comes last, because it holds the file's length.</summary>
    public static void WriteWavFileHeader(Stream stream, SoundClip clip)
    {
        const int FormatSize = 16;
        const short Pcm = 1, BitsPerSample = 16;
        int frameSize = clip.Channels * sizeof(short);

        stream.Position = 0;
        using BinaryWriter writer = WriterOn(stream);
        writer.Write("RIFF"u8);
        // One second of mono at 22050 has 2-byte frames and 44100 bytes of samples, so the length
        // is 44144, this size 44136 and the data size 44100.
        writer.Write((int)stream.Length - 8);
        writer.Write("WAVEfmt "u8);
        writer.Write(FormatSize);
        writer.Write(Pcm);
        writer.Write((short)clip.Channels);
        writer.Write(clip.Rate);
        writer.Write(clip.Rate * frameSize);
        writer.Write((short)frameSize);
        writer.Write(BitsPerSample);
        writer.Write("data"u8);
        writer.Write((int)stream.Length - HeaderSize);
    }

    /// <summary>
    /// Disposing a writer flushes it but must not close the stream, because the header is written
    /// after the content's writer is gone.
    /// </summary>
    private static BinaryWriter WriterOn(Stream stream) => new(stream, Encoding.ASCII, leaveOpen: true);
}
