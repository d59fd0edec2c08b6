using Engine.Audio;
using Engine.Time;
using SDL;
using Velquin.Testing;

namespace Engine.Tests.Audio;

public sealed class SoundSourceTests : EngineTest
{
    private readonly Mixer _mixer = Mixer.Current = new Mixer();
    private readonly SoundListener _listener;

    public SoundSourceTests() => _listener = Make<SoundListener>();

    public override void Dispose()
    {
        Mixer.Current = null;
        base.Dispose();
    }

    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(2, 0, 0.5)]
    [InlineData(1, 0.5, 1.5)]
    public void Without_a_device_a_source_ends_in_real_time(float pitch, float delay, double seconds)
    {
        Mixer.Current = null;
        GameClock.Scale = 0;
        SoundSource source = Source(0.5f);
        source.Pitch = pitch;
        source.PlayAfter(delay);

        Assert.Equal(seconds, StepUntil(() => !source.IsPlaying, seconds: 0.01) * 0.01, 0.011);
    }

    [Fact]
    public void A_pause_holds_the_time_and_a_loop_never_ends()
    {
        SoundSource source = Source(0.5f);
        source.Loop = true;
        source.Play();
        Step(seconds: 0);
        Pass(2.25);
        source.Pause();
        Pass(5);
        Assert.Equal((false, 0.25f), (source.IsPlaying, MathF.Round(source.Time, 3)));

        source.Resume();
        Step(seconds: 0);
        Pass(0.5);
        Assert.Equal((true, 0.75f), (source.IsPlaying, MathF.Round(source.Time, 3)));
        Assert.Equal(0.5f, Hear(3)[^1]);
    }

    [Fact]
    public void Sources_add_up_at_their_volume_and_pitch()
    {
        SoundSource quick = Source(0.5f), quiet = Source(0.5f);
        (quick.Pitch, quiet.Volume) = (2, 0.5f);
        quick.Play();
        quiet.Play();
        Step();

        float[] sound = Hear(1.1);
        Assert.Equal([0.75f, 0.75f, 0.25f, 0], new[] { 0, 0.49, 0.51, 1.01 }.Select(at => sound[(int)(at * Mixer.Rate) * 2 + 1]));
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("mute")]
    [InlineData("clear")]
    [InlineData("hide")]
    [InlineData("deafen")]
    [InlineData("destroy clip")]
    public void Silence_comes_quickly_and_without_a_click(string cause)
    {
        SoundSource source = Source(0.5f);
        source.Play();
        Step();
        Assert.Equal(0.5f, Hear(0.1)[^1]);

        Action silence = cause switch
        {
            "stop" => source.Stop,
            "mute" => () => source.Mute = true,
            "clear" => () => source.Clip = null,
            "hide" => () => source.Owner.Active = false,
            "deafen" => () => _listener.IsEnabled = false,
            _ => () => EngineObject.Destroy(source.Clip),
        };
        silence();
        Step();

        float[] sound = Hear(0.01);
        Assert.Equal((true, 0, cause is "mute" or "deafen"), (sound[0] > 0.49f, sound[^1], source.IsPlaying));
    }

    [Fact]
    public void A_streamed_clip_is_read_ahead_from_the_position_in_single_values()
    {
        int position = -1;
        SoundSource source = Make<SoundSource>();
        source.Clip = SoundClip.Streamed("voice", 80_000, 2, 8000, Read, at => position = at);
        source.Time = 2;
        source.Play();
        Step();

        Assert.InRange(position, 3 * 16_000, 4 * 16_000);
        Assert.Equal([0.25f, -0.25f], Hear(0.5)[^2..]);
        StepUntil(() => !source.IsPlaying);
        Assert.Equal(160_000, position);

        void Read(float[] values)
        {
            for (int i = 0; i < values.Length; i++)
                values[i] = position++ % 2 == 0 ? 0.25f : -0.25f;
        }
    }

    [Fact]
    public void Sound_reaches_the_device_while_the_main_thread_steps_no_time()
    {
        string output = Path.Combine(TempFolder, "device.raw");
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DISK_OUTPUT_FILE, output);
        using SoundDevice? device = SoundDevice.Open();
        Source(0.5f).Play();

        // The driver writes in a format of its own choice, in which silence is zeros.
        StepWhileWorkRuns(until: () => File.ReadAllBytes(output).Any(part => part != 0));
    }

    /// <summary>With a clip of one second at a constant level.</summary>
    private static SoundSource Source(float level)
    {
        SoundSource source = Make<SoundSource>();
        source.Clip = SoundClip.Decode(SoundFiles.Wav([.. Enumerable.Repeat(level, 8000)], 8000));
        return source;
    }

    private float[] Hear(double seconds)
    {
        var block = new float[2 * (int)(seconds * Mixer.Rate)];
        _mixer.Mix(block);
        return block;
    }
}
