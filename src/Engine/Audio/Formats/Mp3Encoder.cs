/*
 * Encodes a WAV file by calling LAME through function pointers that are looked up by name. The
 * public Encode decodes the sound, creates an encoder, applies the settings and closes the encoder
 * again whatever happens; the private one converts all samples in a single call and then flushes.
 * Results that can report an error pass through Checked, which turns negative ones into
 * exceptions.
 */
using System.Runtime.InteropServices;
using Engine.Platform;

namespace Engine.Audio;

/// <summary>Turns WAV files into MP3 with the system's encoder library, where there is one. Any thread.</summary>
public static unsafe class Mp3Encoder
{
    private const int LargestFlush = 7200;

    /// <summary>
    /// The names are tried in order, and only until one loads. The handle stays 0 when none does.
    /// </summary>
    private static readonly nint Library = new[] { "libmp3lame.so.0", "libmp3lame.dylib", "libmp3lame.dll" }
        .Select(name => NativeLibrary.TryLoad(name, typeof(Mp3Encoder).Assembly, null, out nint handle) ? handle : 0)
        .FirstOrDefault(handle => handle != 0);

    /// <summary>Can be switched off, to see what a machine without the library does.</summary>
    public static bool IsAvailable { get => field && Library != 0; set; } = true;

    /// <param name="kilobits">The average bit rate, 8 to 320.</param>
    /// <exception cref="PlatformException">The machine has no encoder.</exception>
    /// <exception cref="InvalidDataException">The bytes are no sound, or none that MP3 can hold at these settings.</exception>
    public static byte[] Encode(byte[] wav, int kilobits, Mp3RateMode mode = Mp3RateMode.Off)
    {
        if (!IsAvailable)
            throw new PlatformException("This machine has no MP3 encoder (libmp3lame).");

        // Decoding comes before the encoder is created, so bytes that are no sound throw while
        // there is nothing to close.
        Samples samples = SoundFile.Decode(wav);
        nint encoder = ((delegate* unmanaged<nint>)Function("init"))();
        try
        {
            Set(encoder, "in_samplerate", samples.Rate);
            Set(encoder, "num_channels", samples.Channels);
            Set(encoder, "VBR", (int)mode);
            // A constant rate and an average one have different setters. Out of range values are
            // clamped: 500 becomes 320.
            Set(encoder, mode == Mp3RateMode.Off ? "brate" : "VBR_mean_bitrate_kbps", Math.Clamp(kilobits, 8, 320));
            // With the tag on, LAME begins with a placeholder frame that must be overwritten after
            // encoding, which is not done here.
            Set(encoder, "bWriteVbrTag", 0);
            // Has to follow all settings and precede the encoding, as LAME works out its
            // configuration here.
            Checked(((delegate* unmanaged<nint, int>)Function("init_params"))(encoder));
            return Encode(encoder, samples);
        }
        finally
        {
            ((delegate* unmanaged<nint, int>)Function("close"))(encoder);
        }
    }

    private static byte[] Encode(nint encoder, Samples samples)
    {
        const int BytesASecond = 320_000 / 8;
        // Room for the highest bit rate over the length rounded up to seconds, plus two flushes.
        // 100,000 frames at 44,100 give 3 * 40,000 + 14,400 = 134,400 bytes. The 1L keeps the
        // product from overflowing an int.
        var output = new byte[(samples.FrameCount / samples.Rate + 1L) * BytesASecond + 2 * LargestFlush];
        fixed (short* input = samples.Values)
        fixed (byte* to = output)
        {
            // Mono passes the same samples as left and right, since that function takes two
            // pointers; otherwise the channels lie interleaved in one array.
            int length = Checked(samples.Channels == 1
                ? ((delegate* unmanaged<nint, short*, short*, int, byte*, int, int>)Function("encode_buffer"))(
                    encoder, input, input, samples.FrameCount, to, output.Length)
                : ((delegate* unmanaged<nint, short*, int, byte*, int, int>)Function("encode_buffer_interleaved"))(
                    encoder, input, samples.FrameCount, to, output.Length));
            var flush = (delegate* unmanaged<nint, byte*, int, int>)Function("encode_flush");
            // LAME holds back the last frames until the flush, which writes them right behind the
            // first part. The array is then cut to the bytes really written.
            return output[..(length + Checked(flush(encoder, to + length, output.Length - length)))];
        }
    }

    private static void Set(nint encoder, string setting, int value) =>
        Checked(((delegate* unmanaged<nint, int, int>)Function("set_" + setting))(encoder, value));

    /// <summary>
    /// The setting "VBR" thus ends up as the export lame_set_VBR.
    /// </summary>
    private static nint Function(string name) => NativeLibrary.GetExport(Library, "lame_" + name);

    private static int Checked(int result) =>
        result >= 0 ? result : throw new InvalidDataException($"The MP3 encoder refused the sound ({result}).");
}
