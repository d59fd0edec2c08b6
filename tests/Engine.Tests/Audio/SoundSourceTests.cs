/*
 * Plays sources through a mixer that the tests drive by hand, and compares the mixed samples with
 * levels worked out beforehand. The usual path is to make a source, call Play, step a frame and
 * then call Hear, which mixes a stretch of stereo on the calling thread. Mixer.Current is static
 * state that these tests share: the constructor phase sets a fresh one and Dispose clears it. The
 * last test lets a real audio driver do the pulling instead.
 */
using Engine.Assets;
using Engine.Audio;
using Engine.Time;
using SDL;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class SoundSourceTests : EngineTest
{
    /// <summary>
    /// Field initializers run before the base constructor, so the mixer is current before
    /// EngineTest sets anything up. The listener is made later, in the constructor body.
    /// </summary>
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
        // With no mixer the source has to count its own time, and a scale of 0 shows that it does
        // not count game time.
        Mixer.Current = null;
        GameClock.Scale = 0;
        SoundSource source = Source(0.5f);
        source.Pitch = pitch;
        source.PlayAfter(delay);

        // The clip lasts one second, so pitch 2 ends it after 0.5 s and a delay of 0.5 s ends it
        // after 1.5 s. The tolerance is a little more than one step of 0.01 s.
        Assert.Equal(seconds, StepUntil(() => !source.IsPlaying, seconds: 0.01) * 0.01, 0.011);
    }

    [Fact]
    public void A_pause_holds_the_time_and_ends_without_a_click_and_a_loop_never_ends()
    {
        SoundSource source = Source(0.5f);
        source.Loop = true;
        source.Play();
        Step(seconds: 0);
        Pass(2.25);
        source.Pause();
        Pass(5);
        // 2.25 s in a loop of one second leave the position at 0.25, and the 5 s of pause add
        // nothing.
        Assert.Equal((false, 0.25f), (source.IsPlaying, MathF.Round(source.Time, 3)));

        source.Resume();
        Step(seconds: 0);
        Pass(0.5);
        Assert.Equal((true, 0.75f), (source.IsPlaying, MathF.Round(source.Time, 3)));
        float[] sound = Hear(3);
        // The first sample after resuming is still near zero because the sound fades in. The last
        // one has full level three seconds on, which a clip of one second reaches only by looping.
        Assert.Equal((true, 0.5f), (sound[0] < 0.01f, sound[^1]));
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
        // The quick source gives 0.5 for half a second and the quiet one 0.25 for a second: 0.75
        // together, then 0.25, then 0. The sum is complete at the first sample, so a fresh start
        // is not faded in. The index picks the right channel of a frame.
        Assert.Equal([0.75f, 0.75f, 0.25f, 0], new[] { 0, 0.49, 0.51, 1.01 }.Select(at => sound[(int)(at * Mixer.Rate) * 2 + 1]));
    }

    [Fact]
    public void The_shared_volume_reaches_what_plays_already_but_no_source_that_ignores_it()
    {
        float chosen = 0.5f;
        // The delegate reads the captured variable, so changing chosen later is enough to change
        // the volume of what already plays.
        SoundSource.SharedVolume = () => chosen;
        SoundSource effect = Source(0.5f), music = Source(0.25f);
        music.IgnoresSharedVolume = true;
        effect.Play();
        music.Play();
        Step();
        // The effect gives 0.5 * 0.5 and the music its full 0.25, together 0.5. With chosen at 0
        // only the music's 0.25 is left.
        Assert.Equal(0.5f, Hear(0.1)[^1]);

        chosen = 0;
        Step();
        Assert.Equal(0.25f, Hear(0.1)[^1]);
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
        // The 10 ms block begins close to the old level and ends at zero, so the fade lies inside
        // it. Mute and a disabled listener only silence the source, which goes on playing; the
        // other causes end it.
        Assert.Equal((true, 0, cause is "mute" or "deafen"), (sound[0] > 0.49f, sound[^1], source.IsPlaying));
    }

    [Fact]
    public void A_streamed_clip_is_read_ahead_from_the_position_in_single_values()
    {
        // An odd start makes a missing seek audible, since the left channel would then get the
        // negative value.
        int position = -1;
        SoundSource source = Make<SoundSource>();
        source.Clip = SoundClip.Streamed("voice", 80_000, 2, 8000, Read, at => position = at);
        source.Time = 2;
        source.Play();
        Step();

        // Positions count values, two to a frame, so one second is 16,000. Starting at 2 s, the
        // reader must be one to two seconds ahead.
        Assert.InRange(position, 3 * 16_000, 4 * 16_000);
        Assert.Equal([0.25f, -0.25f], Hear(0.5)[^2..]);
        StepUntil(() => !source.IsPlaying);
        // 80,000 frames of two values: reading stops exactly at the end.
        Assert.Equal(160_000, position);

        void Read(float[] values)
        {
            for (int i = 0; i < values.Length; i++)
                values[i] = position++ % 2 == 0 ? 0.25f : -0.25f;
        }
    }

    [Theory]
    [InlineData("ogg", 0)]
    [InlineData("ogg", 0.6f)]
    [InlineData("mp3", 0)]
    [InlineData("mp3", 0.6f)]
    [InlineData("wav", 0)]
    [InlineData("wav", 0.6f)]
    public void A_streamed_file_loops_and_sounds_like_the_decoded_one(string kind, float start)
    {
        Assert.SkipUnless(kind != "mp3" || Mp3Encoder.IsAvailable, "This machine has no MP3 encoder.");
        // The tone swells from silence over its one second, so its loudness tells the place in the
        // clip and a wrong start or loop point shows up.
        float[] swell = [.. SoundFiles.Tone(44_100, 44_100).Select((value, frame) => value * frame / 44_100)];
        byte[] wav = SoundFiles.Wav(swell, 44_100);
        byte[] file = kind switch
        {
            "ogg" => SoundFiles.Ogg(swell, 44_100, TempFolder),
            "mp3" => Mp3Encoder.Encode(wav, 128),
            _ => wav,
        };
        var writer = new BundleWriter("music");
        writer.AddFile("Whole", "sound", file);
        writer.AddFile("Streamed", "sound", file, new SoundSettings { Streamed = true });
        Bundle bundle = Bundle.FromBytes(writer.ToBytes(), Origin.Publisher)!;

        Assert.True(bundle.Load<SoundClip>("Streamed")!.IsStreamed);
        // Peaks of stretches are compared and not samples, so a small shift in phase does not
        // matter.
        Assert.All(Loudness("Whole").Zip(Loudness("Streamed")), pair => Assert.Equal(pair.First, pair.Second, 0.02f));

        float[] Loudness(string name)
        {
            SoundSource source = Make<SoundSource>();
            (source.Clip, source.Loop) = (bundle.Load<SoundClip>(name), true);
            source.Time = start;
            source.Play();
            Step();
            // 2.5 s pass the end of the clip at least twice from either start.
            float[] heard = Hear(2.5);
            source.Stop();
            // Both runs share one mixer, so what is left of this source is mixed away before the
            // next one is heard.
            Hear(0.1);
            return [.. heard.Chunk(4800).Select(stretch => stretch.Max())];
        }
    }

    [Fact]
    public void Music_is_never_whole_in_memory_and_outlives_its_bundle_and_the_bundles_file()
    {
        string path = Path.Combine(TempFolder, "music");
        var writer = new BundleWriter("music");
        byte[] wav = SoundFiles.Wav([.. Enumerable.Repeat(0.5f, 1_000_000)], Mixer.Rate);
        writer.AddFile("Loop", "sound", wav, new SoundSettings { Streamed = true });
        File.WriteAllBytes(path, writer.ToBytes());
        SoundSource source = Make<SoundSource>();

        long before = GC.GetTotalAllocatedBytes(precise: true);
        Bundle bundle = Bundle.FromFile(path, Origin.Publisher)!;
        source.Clip = bundle.Load<SoundClip>("Loop");
        // A million 16-bit frames are about 2 MB, and loading may allocate a quarter of that at
        // most.
        Assert.InRange(GC.GetTotalAllocatedBytes(precise: true) - before, 0, wav.Length / 4);

        // The clip is kept while its bundle and the file's name go, so it must hold on to its data
        // by itself.
        bundle.Unload(withObjects: false);
        File.Delete(path);
        source.Time = 15;
        source.Play();
        Step();
        Assert.Equal(0.5f, Hear(1)[^1], 0.01f);
    }

    [Fact]
    public async Task While_the_disk_hesitates_over_the_music_frames_go_on_and_sounds_keep_their_time()
    {
        var disk = new HesitantDisk();
        SoundSource music = Make<SoundSource>(), early = Source(0.5f), late = Source(0.25f), stopped = Source(0.125f);
        music.Clip = new SoundClip(disk);
        music.Play();
        Step();
        // The disk blocks whoever asks it, so the mixing runs on another thread while this one
        // goes on with frames.
        Task<float[]> mixing = Task.Run(() => Hear(0.1));
        disk.IsAsked.Wait(TestContext.Current.CancellationToken);

        early.Play();
        stopped.Play();
        Pass(0.9);
        stopped.Stop();
        late.Play();
        Step();
        disk.Answers.Set();
        await mixing;

        float[] sound = Hear(1.2);
        Assert.False(disk.GaveUp);
        // After 0.9 s, early has 0.1 s left and late has just begun: 0.75 at first, then 0.25,
        // then silence. The stopped source would add 0.125 if it came through.
        Assert.Equal([0.75f, 0.25f, 0], new[] { 0.05, 0.5, 1.1 }.Select(at => sound[(int)(at * Mixer.Rate) * 2]));
    }

    [Fact]
    public void Sound_reaches_the_device_while_the_main_thread_steps_no_time()
    {
        string output = Path.Combine(TempFolder, "device.raw");
        // Both hints have to be set before the device is opened.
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
        // The levels in use, such as 0.5 and 0.125, are exact in 16 bits, which allows comparing
        // without a tolerance. A level of 1 would not fit, as 32768 is one above the largest
        // value.
        SoundSource source = Make<SoundSource>();
        source.Clip = SoundClip.Decode(SoundFiles.Wav([.. Enumerable.Repeat(level, 8000)], 8000));
        return source;
    }

    private float[] Hear(double seconds)
    {
        // Left and right alternate, so frame n starts at index 2 * n and [^1] is the last right
        // value.
        var block = new float[2 * (int)(seconds * Mixer.Rate)];
        _mixer.Mix(block);
        return block;
    }

    private sealed class HesitantDisk() : Sound(8000, channels: 1, rate: 8000)
    {
        public ManualResetEventSlim IsAsked { get; } = new();

        public ManualResetEventSlim Answers { get; } = new();

        /// <summary>Nobody let it answer, because the frames had stopped.</summary>
        public bool GaveUp { get; private set; }

        public override ReadOnlySpan<short> From(int frame)
        {
            IsAsked.Set();
            // Once a wait of 5 s has failed, later ones return at once, so a failing test ends
            // soon. The flag stays set.
            GaveUp |= !Answers.Wait(TimeSpan.FromSeconds(GaveUp ? 0 : 5));
            return [0];
        }
    }
}
