using System.ComponentModel;
using System.Diagnostics;

namespace Engine.Tests;

/// <summary>Makes the files that the tests decode.</summary>
internal static class SoundFiles
{
    public static float[] Tone(int frames, int rate) =>
        [.. Enumerable.Range(0, frames).Select(frame => 0.5f * MathF.Sin(frame * MathF.Tau * 440 / rate))];

    public static byte[] Wav(float[] values, int rate) => Wav(Pcm(values), coding: 1, bits: 16, rate);

    /// <summary>With a chunk of odd length in front, and the open lengths that a recorder leaves when it is cut off.</summary>
    public static byte[] Wav(byte[] data, short coding, short bits, int rate = 8000) =>
    [
        .. "RIFF\0\0\0\0WAVELIST\u0001\0\0\0x\0fmt \u0010\0\0\0"u8, .. BitConverter.GetBytes(coding), 1, 0,
        .. BitConverter.GetBytes(rate), .. new byte[6], .. BitConverter.GetBytes(bits), .. "data"u8, 255, 255, 255, 255, .. data,
    ];

    /// <summary>Made by the system's encoder; the test is skipped without one.</summary>
    public static byte[] Ogg(float[] values, int rate, string folder)
    {
        string raw = Path.Combine(folder, "sound.raw"), ogg = Path.Combine(folder, "sound.ogg");
        File.WriteAllBytes(raw, Pcm(values));
        try
        {
            using Process encoder = Process.Start("oggenc", ["-Q", "-r", "-C", "1", "-R", $"{rate}", "-s", "1", "-o", ogg, raw]);
            encoder.WaitForExit();
        }
        catch (Win32Exception)
        {
            Assert.Skip("This machine has no oggenc.");
        }
        return File.ReadAllBytes(ogg);
    }

    private static byte[] Pcm(float[] values) => [.. values.SelectMany(value => BitConverter.GetBytes((short)(value * 32768)))];
}
