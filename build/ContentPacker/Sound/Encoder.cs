/*
 * Runs ffmpeg as a child process that reads its main input from a pipe and writes its result to a
 * temporary folder. ToOgg and ToMp4 supply the arguments and the feed, Encode owns the folder and
 * reads the result back, and Run tells success by the exit code.
 */
using System.Diagnostics;
using Engine.Video;

namespace Velquin.ContentPacker.Sound;

/// <summary>Compresses music and films with the system's ffmpeg, where there is one. The same input gives the same bytes.</summary>
internal static class Encoder
{
    /// <summary>
    /// Bitexact keeps version marks out of the output, and one thread rules out differences from
    /// how work is divided. Encode puts these after the inputs, since ffmpeg applies options to the
    /// file that follows them.
    /// </summary>
    private static readonly string[] Repeatable = ["-fflags", "+bitexact", "-flags", "+bitexact", "-threads", "1"];

    /// <summary>
    /// Tried once, when the class is first used; the answer then holds for the life of the process.
    /// </summary>
    public static bool IsInstalled { get; } = Run(["-version"], _ => { });

    /// <summary>Ogg Vorbis keeps the exact length, which a loop needs.</summary>
    public static byte[] ToOgg(byte[] wav) =>
        Encode("music.ogg", _ => ["-f", "wav", "-i", "-", "-c:a", "libvorbis", "-q:a", "4"], input => input.Write(wav));

    /// <param name="frames">RGBA, from the top row down.</param>
    public static byte[] ToMp4(int width, int height, int frameRate, IEnumerable<byte[]> frames, byte[] wav)
    {
        return Encode("film.mp4", ArgumentsIn, Feed);

        string[] ArgumentsIn(string folder)
        {
            string sound = Path.Combine(folder, "sound.wav");
            // The sound needs a file because standard input already carries the frames.
            File.WriteAllBytes(sound, wav);
            return
            [
                "-f", "rawvideo", "-pix_fmt", "rgba", "-s", $"{width}x{height}", "-r", $"{frameRate}", "-i", "-", "-i", sound,
                "-c:v", "libx264", "-preset", "veryfast", "-crf", "24", "-pix_fmt", "yuv420p", "-c:a", "aac",
            ];
        }

        void Feed(Stream input)
        {
            // Frames are drawn one at a time, so a film need not fit in memory. Raw video has no
            // headers: each frame must be exactly width × height × 4 bytes, 921,600 for 640 × 360.
            foreach (byte[] frame in frames)
                input.Write(frame);
        }
    }

    private static byte[] Encode(string name, Func<string, string[]> argumentsIn, Action<Stream> feed)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("velquin-");
        try
        {
            string output = Path.Combine(folder.FullName, name);
            // The result is read before the finally block deletes the folder, which happens on
            // failure too.
            return Run([.. argumentsIn(folder.FullName), .. Repeatable, output], feed)
                ? File.ReadAllBytes(output)
                : throw new ContentException($"ffmpeg could not make {name}; it needs libvorbis and libx264");
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static bool Run(string[] arguments, Action<Stream> feed)
    {
        using Process? child = Ffmpeg.Start(arguments);
        if (child is null)
            return false;

        try
        {
            using Stream input = child.StandardInput.BaseStream;
            // Leaving this block closes the pipe, which tells ffmpeg that the input has ended;
            // otherwise the read below would wait forever.
            feed(input);
        }
        catch (IOException)
        {
            // It has given up, which its exit code tells.
        }
        // Output is drained before the wait, since a child blocked on a full pipe would never
        // exit.
        child.StandardOutput.ReadToEnd();
        child.WaitForExit();
        return child.ExitCode == 0;
    }
}
