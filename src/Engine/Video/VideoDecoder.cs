using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using Engine.Audio;

namespace Engine.Video;

/// <summary>
/// The sound and the pictures of one video file. Workers read it, one at a time; disposing it ends a read that is under way.
/// </summary>
internal sealed class VideoDecoder(string file) : IDisposable
{
    public const int FrameRate = 30;

    private const int SoundRate = 48000, Channels = 2;
    private const int LongestSide = 1920;
    private const string MostSecondsOfSound = "1200";

    private readonly List<Process> _children = [];
    private Stream? _pictures;
    private bool _isDisposed;

    /// <summary>Null for a silent video.</summary>
    public Samples? Sound { get; private set; }

    public Int2 Size { get; private set; }

    /// <summary>Of the picture read last: RGBA, from the bottom row up.</summary>
    public byte[] Pixels { get; private set; } = [];

    public int FramesRead { get; private set; }

    /// <summary>Reads all the sound and the first picture. Answers what went wrong, or nothing.</summary>
    public string? Open()
    {
        string fit = $"scale='min({LongestSide},iw)':'min({LongestSide},ih)':force_original_aspect_ratio=decrease";
        _pictures = Start("-an", "-vf", $"{fit},vflip,fps={FrameRate}", "-pix_fmt", "rgba", "-c:v", "pam", "-f", "image2pipe");
        using Stream? sound = Start("-vn", "-t", MostSecondsOfSound, "-ac", $"{Channels}", "-ar", $"{SoundRate}", "-f", "s16le");
        if (_pictures is null || sound is null)
            return "this system has no ffmpeg";

        using var values = new MemoryStream();
        sound.CopyTo(values);
        Span<byte> bytes = values.GetBuffer().AsSpan(0, (int)values.Length);
        if (!bytes.IsEmpty)
            Sound = new Samples([.. MemoryMarshal.Cast<byte, short>(bytes)], Channels, SoundRate);
        return ReadUpTo(1) ? null : "it is missing, damaged or no video";
    }

    /// <summary>Passes over pictures until so many have been read. False when the video ends before.</summary>
    public bool ReadUpTo(int frames)
    {
        for (; FramesRead < frames; FramesRead++)
        {
            if (!ReadHeader() || _pictures!.ReadAtLeast(Pixels, Pixels.Length, throwOnEndOfStream: false) < Pixels.Length)
                return false;
        }
        return true;
    }

    public void Dispose()
    {
        lock (_children)
        {
            _isDisposed = true;
            foreach (Process child in _children)
            {
                child.Kill();
                child.Dispose();
            }
            _children.Clear();
        }
    }

    /// <summary>The whitelists keep a playlist that is named like a video from reading other files or the web.</summary>
    private Stream? Start(params string[] output)
    {
        string[] input = ["-nostdin", "-protocol_whitelist", "file", "-format_whitelist", "mov,matroska", "-i", $"file:{file}"];
        lock (_children)
        {
            if (_isDisposed || Ffmpeg.Start([.. input, .. output, "-"]) is not { } child)
                return null;
            _children.Add(child);
            return child.StandardOutput.BaseStream;
        }
    }

    /// <summary>Each picture comes behind a few lines of text that give its size.</summary>
    private bool ReadHeader()
    {
        Span<byte> header = stackalloc byte[128];
        int length = 0;
        while (!header[..length].EndsWith("ENDHDR\n"u8))
        {
            if (length == header.Length || _pictures!.Read(header.Slice(length++, 1)) == 0)
                return false;
        }
        if (FramesRead > 0)
            return true;
        if (Encoding.ASCII.GetString(header[..length]).Split() is not ["P7", "WIDTH", var width, "HEIGHT", var height, ..])
            return false;

        Size = new Int2(int.Parse(width, CultureInfo.InvariantCulture), int.Parse(height, CultureInfo.InvariantCulture));
        Pixels = new byte[Size.X * Size.Y * 4];
        return true;
    }
}
