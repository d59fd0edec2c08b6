using System.Diagnostics;
using Engine.Audio;
using Engine.Platform;
using Engine.Scene;
using Engine.Video;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class VideoTests : EngineTest
{
    private readonly List<string> _heard = [];
    private readonly VideoPlayer _player;

    public VideoTests()
    {
        _player = Make<VideoPlayer>();
        _player.Started.Add(_ => _heard.Add("started"));
        _player.Ended.Add(_ => _heard.Add("ended"));
    }

    /// <summary>The film's green grows by 20 a second, and begins anew every ten seconds.</summary>
    private double SecondsInPicture => _player.Texture!.GetPixel(8, 8).G * 255 / 20;

    [Fact]
    public void Picture_and_sound_are_in_step_after_a_minute_and_a_pause()
    {
        _player.Url = Film(seconds: 66);
        _player.Play();
        Pass(30, longestFrame: 0.2);
        _player.Pause();
        Step();
        double pausedAt = SecondsInPicture;
        Pass(3, longestFrame: 0.2);
        Assert.Equal(pausedAt, SecondsInPicture);

        _player.Play();
        Pass(32, longestFrame: 0.2);
        Pass(1, longestFrame: 1.0 / 30);
        float heard = _player.Get<SoundSource>()!.Time;
        Assert.InRange(heard, 62, 63);
        Assert.Equal(heard - 60, SecondsInPicture, 0.1);
        Assert.InRange(SecondsUntil(() => _heard.Contains("ended"), 0.05), 3, 4.2);
        Assert.Equal(["started", "ended"], _heard);
    }

    [Theory]
    [InlineData("stopped")]
    [InlineData("deactivated")]
    [InlineData("destroyed")]
    public void Neither_decoder_nor_download_outlives_a_play_that_is_cut_short(string how)
    {
        using var server = new TestHttpServer();
        _player.Url = server.Serve("/film.mp4", File.ReadAllBytes(Film(seconds: 30)));
        _player.Play();
        StepUntil(() => _player.Texture != null);
        Assert.SkipUnless(OperatingSystem.IsLinux(), "The children are found by their command lines.");
        Assert.True(IsDecoding());

        if (how == "stopped")
            _player.Stop();
        else if (how == "deactivated")
            _player.Owner.Active = false;
        else
            EngineObject.Destroy(_player);
        Step(5);

        StepWhileWorkRuns(until: () => !IsDecoding());
        Assert.Empty(Directory.GetFiles(App.PersistentPath, "video*"));
        Assert.Equal(["started"], _heard);

        static bool IsDecoding() => Process.GetProcessesByName("ffmpeg").Any(child => CommandLineOf(child).Contains(App.PersistentPath));
    }

    [Theory]
    [InlineData("ffmpeg", "not a film at all")]
    [InlineData("ffmpeg", "#EXTM3U\n#EXTINF:1,\nhttp://127.0.0.1:1/secret.ts\n")]
    [InlineData("ffmpeg", null)]
    [InlineData("no-such-program", "")]
    public void What_cannot_be_played_is_one_warning_and_no_wait(string program, string? content)
    {
        Ffmpeg.Program = program;
        _player.Url = Path.Combine(TempFolder, "film.mp4");
        if (content != null)
            File.WriteAllText(_player.Url, content);
        _player.Play();
        Assert.Empty(_heard);
        Step(4);

        Assert.Equal(["started", "ended"], _heard);
        Assert.Contains("passed over", Assert.Single(Logged).Text);
    }

    private static string CommandLineOf(Process child)
    {
        try
        {
            return File.ReadAllText($"/proc/{child.Id}/cmdline");
        }
        catch (IOException)
        {
            return "";
        }
    }

    private string Film(int seconds)
    {
        string file = Path.Combine(TempFolder, "film.mp4");
        using Process? encoder = Ffmpeg.Start(
            "-f", "lavfi", "-i", $"color=s=32x32:r=30:d={seconds},format=gbrp,geq=r=0:b=0:g='mod(T,10)*20'",
            "-f", "lavfi", "-i", $"sine=d={seconds}:r=8000", "-c:v", "png", "-c:a", "pcm_s16le", "-f", "mov", file);
        Assert.SkipWhen(encoder is null, "This system has no ffmpeg.");
        encoder.WaitForExit();
        return file;
    }
}
