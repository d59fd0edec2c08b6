using System.ComponentModel;
using System.Diagnostics;

namespace Engine.Video;

/// <summary>
/// The system's ffmpeg as a child process, so that a damaged file cannot crash the game. It is optional. A child whose parent has gone
/// ends by itself, when it finds its pipe closed.
/// </summary>
public static class Ffmpeg
{
    private const string UsualName = "ffmpeg";

    static Ffmpeg() => GameLoop.Resetting += () => Program = UsualName;

    /// <summary>What is started; found on the search path unless it names a folder.</summary>
    public static string Program { get; set; } = UsualName;

    /// <summary>Its input and output are pipes. Null when the system lacks the program. Any thread.</summary>
    public static Process? Start(params IEnumerable<string> arguments)
    {
        try
        {
            return Process.Start(new ProcessStartInfo(Program, ["-loglevel", "quiet", .. arguments])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                CreateNoWindow = true,
            });
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
