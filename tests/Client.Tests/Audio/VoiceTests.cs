/*
 * Records messages from a synthetic microphone and plays messages from a local HTTP server, in
 * simulated time. The constructor creates the shared recorder and player and hooks their
 * callbacks, so _heard lists the recorder's events in order and _published each change of the
 * playing address. Playback goes from Loading to Playing to Idle; the address is published when a
 * message is asked for and an empty one when it is over. Dispose restores the encoder switch,
 * which is static and would otherwise carry over to other tests.
 */
using Engine;
using Engine.Audio;
using Engine.Input;
using glib;
using Velquin.Testing;
using static AudioRecordPlayer;

namespace Client.Tests;

public sealed class VoiceTests : AudioTest
{
    private readonly TestHttpServer _host = new();
    private readonly List<string> _heard = [];
    private readonly List<object?> _published = [];

    public VoiceTests()
    {
        AudioRecorder.Initialize();
        AudioRecordPlayer.Initialize();
        Microphone.Device = new SyntheticCapture(time => 0.5f * (float)Math.Sin(2 * Math.PI * 440 * time));
        AudioRecorder.OnRecordStartCallback = () => _heard.Add("start");
        AudioRecorder.OnRecordEndCallback = () => _heard.Add("end");
        Recorder.SetOnNewRecordCreatedCallback((path, flag) => _heard.Add($"{Path.GetExtension(path)} {flag}"));
        Recorder.SetOnRecordStopCallback(() => _heard.Add("stop"));
        // Most tests hold no pointer, so a recording must not depend on one; the pointer test
        // turns this back on.
        Recorder.StopOnMouseButtonUp = false;
        G.S.DataSystem.AddDataChangeListener("AudioRecordPlayerPlayingUrl", _published.Add);
    }

    private static AudioRecorder Recorder => AudioRecorder.Instance!;

    private static AudioRecordPlayer Voice => AudioRecordPlayer.Instance!;

    public override void Dispose()
    {
        Mp3Encoder.IsAvailable = true;
        _host.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_message_is_recorded_while_the_pointer_is_held_and_played_back(bool withEncoder)
    {
        Mp3Encoder.IsAvailable = withEncoder;
        // Setting IsAvailable to true does not take effect on a machine without an encoder, so the
        // value is read back before the test relies on it.
        Assert.SkipUnless(Mp3Encoder.IsAvailable == withEncoder, "This machine has no MP3 encoder.");
        Recorder.StopOnMouseButtonUp = true;
        InputFeed.MouseDown(default);
        Step();

        Recorder.StartRecord();
        Pass(2);
        InputFeed.MouseUp(default);
        Step();
        Assert.Equal(["start", "end", withEncoder ? ".mp3 2" : ".wav 2", "stop"], _heard);

        string file = withEncoder ? Recorder.GetMp3RecordFilePath() : Recorder.GetWavRecordFilePath();
        string url = _host.Serve("/voice", File.ReadAllBytes(file));
        Voice.PlayUrl(url);
        Assert.Equal(PlayingState.Loading, Voice.AudioPlayingState);
        StepUntil(() => Voice.AudioPlayingState == PlayingState.Playing);

        // The tone crosses zero upwards 440 times a second.
        SoundClip clip = Voice.Source.Clip!;
        // The clip holds two interleaved channels, so an array of Rate values covers half a
        // second. At 440 Hz that makes 220 upward crossings, and equal channels add no extra ones.
        var half = new float[clip.Rate];
        clip.Read(half, clip.Rate / 4);
        Assert.InRange(half.Zip(half.Skip(1)).Count(pair => pair is ( < 0, >= 0)), 218, 222);
        // The microphone's tone has a peak of 0.5; the margin leaves room for what MP3 compression
        // changes.
        Assert.InRange(half.Max(), 0.4, 0.6);
        Assert.InRange(StepUntil(() => Voice.AudioPlayingState == PlayingState.Idle) * FrameSeconds, 2, 2.3);
        Assert.Equal([url, ""], _published);
    }

    [Theory]
    [InlineData(30, 2)]
    [InlineData(5, 1)]
    public void Five_seconds_make_an_exact_wav_file(int mostSeconds, int flag)
    {
        Recorder.ConvertToMp3 = false;
        Recorder.SetRecordFrequency(Rate);
        Recorder.SetMaxRecordSeconds(mostSeconds);
        Microphone.Device = new SyntheticCapture(_ => -0.5f);

        Recorder.StartRecord();
        // Fifty steps of 0.1 make five seconds. With a limit of 30 the recording still runs and is
        // stopped by the call below, which gives flag 2; with a limit of 5 the limit ends it,
        // which gives flag 1.
        Step(50, 0.1);
        Recorder.StopRecordAudio();
        Step();

        Assert.Equal(["start", "end", $".wav {flag}", "stop"], _heard);
        // The whole file is compared, header and length included. A sample of -0.5 times 32767 is
        // -16383.5, which is cut to -16383.
        Assert.Equal(Wav(5, -16383), File.ReadAllBytes(Recorder.GetWavRecordFilePath()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_recording_without_a_microphone_or_without_a_place_for_its_file_ends_cleanly(bool hasMicrophone)
    {
        if (!hasMicrophone)
            Microphone.Device = null;
        // A directory under the file's name makes writing the file fail. Without a microphone
        // there is nothing to write, so that case expects no error, while both still report the
        // end and the stop.
        Directory.CreateDirectory(Recorder.GetWavRecordFilePath());
        Recorder.SetMaxRecordSeconds(1);

        Recorder.StartRecord();
        Pass(1.1);

        Assert.Equal(["start", "end", "stop"], _heard);
        Assert.False(Recorder.Recording);
        Assert.Equal(hasMicrophone, TakeErrors("__tmp_wav_.wav") == 1);
    }

    [Fact]
    public void A_newer_message_takes_the_place_of_one_that_is_loading()
    {
        string first = _host.Serve("/first", Wav(1)), second = _host.Serve("/second", Wav(2, 8192));
        Voice.VolumeAmplify = 2;

        Voice.PlayUrl(first);
        Voice.PlayUrl(second);
        Pass(1.5);

        var frame = new float[2];
        Voice.Source.Clip!.Read(frame, Rate);
        // The sample 8192 is a quarter of full scale, 32768, and the amplification of 2 makes it
        // 0.5 in both channels. The first message would not give this value.
        Assert.Equal([0.5f, 0.5f], frame);
        // No empty address stands between the two, so a message that is replaced while loading is
        // not reported as ended.
        Assert.Equal([first, second], _published);
        Assert.Equal(2 * Rate * 4, new FileInfo(Voice.GetLocalPcmCacheFilePath()).Length);
    }

    [Fact]
    public void The_next_message_may_begin_when_the_end_of_the_last_is_told()
    {
        string first = _host.Serve("/first", Wav(1)), second = _host.Serve("/second", Wav(2));
        G.S.DataSystem.AddDataChangeListener("AudioRecordPlayerPlayingUrl", url =>
        {
            // The second message is started from inside the notice that StopCurrent sends, so any
            // clean-up done after that notice would stop the new message as well.
            if (url is "")
                Voice.PlayUrl(second);
        });

        Voice.PlayUrl(first);
        Voice.StopCurrent();
        Pass(1.5);

        Assert.Equal((PlayingState.Playing, second), (Voice.AudioPlayingState, Voice.PlayingAudioUrl));
    }

    [Fact]
    public void A_message_that_never_arrives_is_given_up()
    {
        // The clock is about to outrun all background work, which a bundle on its way would take for a stall.
        StepUntil(() => AssetBundleManager.GetLoaded("audio/_default") != null);
        GameLoop.WaitsForWork = false;
        Voice.PlayUrl(_host.On("/voice", exchange => exchange.Hang()));

        // The server never answers, so only a time limit can end the loading, and it has to lie
        // within these 31 simulated seconds.
        Pass(31, longestFrame: 0.1);

        StepWhileWorkRuns(until: () => Voice.AudioPlayingState == PlayingState.Idle);
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("damaged")]
    [InlineData("local")]
    [InlineData("stopped")]
    public void A_message_that_is_not_played_leaves_the_player_idle(string why)
    {
        string local = Path.Combine(TempFolder, "private.wav");
        // The local file is a valid recording, so it is the address that keeps it from playing and
        // not the content.
        File.WriteAllBytes(local, Wav(2));
        string url = why switch
        {
            "missing" => _host.Serve("/voice", Wav(2), 404),
            "damaged" => _host.Serve("/voice", [1, 2, 3]),
            "local" => "file://" + local,
            _ => _host.Serve("/voice", Wav(2)),
        };

        Voice.PlayUrl(url);
        if (why == "stopped")
            Voice.StopCurrent();
        // Far less than the two seconds of a message, so Idle cannot mean that it was played to
        // its end.
        Pass(0.2);

        Assert.Equal((PlayingState.Idle, false), (Voice.AudioPlayingState, Voice.Source.IsPlaying));
        Assert.Equal([url, ""], _published);
        Assert.Equal(why == "damaged" ? 1 : 0, TakeErrors(""));
    }
}
