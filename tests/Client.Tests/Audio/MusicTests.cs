/*
 * Runs background music, sounds and volume settings in simulated time and checks which tracks are
 * heard, how loud they are and what the settings keep. A test sets off a change through SwitchTo,
 * a BgMusicPlayer or Settings, lets frames go by with Pass or StepUntil, then reads Heard,
 * Sounding or a volume. StepUntil returns a count of frames, which FrameSeconds turns into
 * seconds.
 */
using Engine;
using Engine.Audio;
using Engine.Platform;
using Pbdef;

namespace Client.Tests;

public sealed class MusicTests : AudioTest
{
    [Fact]
    public void The_old_track_fades_out_and_the_new_one_in()
    {
        SwitchTo("home");
        Pass(2);

        BgMusicUtils.FadeInOutMusic("war", null);
        // Waiting for the first drop below 0.8 starts the clock at the fade itself, not at the
        // call. The old track is almost silent 0.68 seconds later, and after another 0.25 the new
        // one is already rising.
        StepUntil(() => Player.GetMusicVolume() < 0.8f);
        Pass(0.68);
        Assert.Equal(["home"], Heard);
        Assert.InRange(Player.GetMusicVolume(), 0, 0.02);

        Pass(0.25);
        Assert.Equal(["war"], Heard);
        Assert.InRange(Player.GetMusicVolume(), 0.05, 0.3);

        Pass(1.5);
        Assert.Equal(0.8, Player.GetMusicVolume(), 4);
    }

    [Theory]
    [InlineData("fanfare", 2)]
    [InlineData("sting", 0.75)]
    public void The_track_waits_for_its_lead_in(string leadIn, double seconds)
    {
        BgMusicUtils.FadeInOutMusic("home", leadIn);
        StepUntil(() => Heard.Contains(leadIn));

        Assert.Equal(seconds, StepUntil(() => Heard is ["home"]) * FrameSeconds, 0.04);
    }

    [Fact]
    public void Stopping_calls_a_switch_off_and_the_same_play_goes_on_later()
    {
        SwitchTo("home");
        Pass(2);
        // Heard is empty after the stop, so the source is kept to show that the same play resumes:
        // a restart would put Time near 0, and counting the three silent seconds would put it near
        // 5.
        SoundSource source = Sounding[0];
        BgMusicUtils.FadeInOutMusic("war", null);

        BgMusicUtils.StopCurrentBgMusic();
        Pass(3);
        Assert.Empty(Heard);
        BgMusicUtils.ContinueCurrentBgMusic();

        Assert.Equal(["home"], Heard);
        Assert.Equal(1.9, source.Time, 0.05);
    }

    [Fact]
    public void Music_that_is_muted_during_a_fade_stays_silent()
    {
        SwitchTo("home");

        // SwitchTo returns as soon as the track is heard, so the mute falls into the fade-in,
        // which must not raise the volume again.
        Settings.musicOff = true;
        Pass(2);
        Assert.Equal(0, Assert.Single(Sounding).Volume);

        Settings.musicOff = false;
        Player.DownMusic(1);
        Settings.musicOff = true;
        Pass(1);
        Assert.Equal(0, Assert.Single(Sounding).Volume);
    }

    [Fact]
    public void The_title_music_begins_after_three_seconds_and_once_however_often_its_scene_is_shown()
    {
        Make<BgMusicPlayer>();

        Assert.InRange(StepUntil(() => Heard is ["BG_Games_Loop01"]) * FrameSeconds, 3, 3.3);

        UnloadScene();
        Make<BgMusicPlayer>();
        // Four seconds outlast the delay of about three, so a second start would have had time to
        // happen.
        Pass(4);
        Assert.Equal(["BG_Games_Loop01"], Heard);
    }

    [Fact]
    public void What_plays_follows_the_settings()
    {
        Start(Music("home"));
        Start(new AudioParms("war"));
        AudioRecordPlayer.Initialize();
        AudioRecordPlayer voice = AudioRecordPlayer.Instance!;
        (Action Change, float Music, float Sound, float Voice)[] steps =
        [
            (() => Settings.music = 0.5f, 0.5f, 0.8f, 0.8f),
            (() => Settings.sound = 1.7f, 0.5f, 1, 0.8f),
            (() => Settings.sound = 0, 0.5f, 1, 0.8f),
            (() => Settings.soundOff = Settings.voiceOff = true, 0.5f, 0, 0),
            (() => Settings.GlobalVolumeMultiplier = 0.5f, 0.25f, 0, 0),
            (() => Settings.soundOff = Settings.voiceOff = false, 0.25f, 0.5f, 0.4f),
        ];

        // Each step builds on those before it. In the last one the sound is still 1, because 1.7
        // was capped and the later 0 changed nothing, so the multiplier of 0.5 gives 0.5; the
        // voice gives 0.8 times 0.5, or 0.4.
        foreach (var step in steps)
        {
            step.Change();
            Assert.Equal((step.Music, step.Sound, step.Voice), (Sounding[0].Volume, Sounding[1].Volume, voice.Volume));
        }
    }

    [Fact]
    public void Settings_survive_a_restart()
    {
        (Settings.music, Settings.sound, Settings.voiceOff, Settings.vibrate) = (0.3f, 0.4f, true, false);
        Settings.GlobalVolumeMultiplier = 0;
        string folder = App.PersistentPath;

        GameLoop.Reset(Time);
        App.PersistentPath = folder;
        AudioRecordPlayer.Initialize();

        Assert.Equal((0.3f, 0.4f, false, 1), (Settings.music, Settings.sound, Settings.vibrate, Settings.GlobalVolumeMultiplier));
        // The multiplier is back at 1 after the restart, so this 0 comes from the stored voiceOff.
        Assert.Equal(0, AudioRecordPlayer.Instance!.Volume);
    }

    [Fact]
    public void Each_player_has_a_sound_volume_and_all_share_the_music_volume()
    {
        Assert.Equal(0.8f, Settings.sound);
        LogIn(7);
        (Settings.sound, Settings.music) = (0.2f, 0.6f);

        LogIn(8);
        Assert.Equal((0.8f, 0.6f), (Settings.sound, Settings.music));
        LogIn(7);
        Assert.Equal(0.2f, Settings.sound);
        Assert.Equal(0.2f, Preferences.Get("Audio.SoundValue70", 0f));

        static void LogIn(ulong uid) =>
            Global.userData.Parse(new LoginRsp { UserData = new() { PropertyInfo = new() { Base = new() { Uid = uid } } } });
    }

    private static void SwitchTo(string track)
    {
        BgMusicUtils.FadeInOutMusic(track, null);
        StepUntil(() => Heard.Contains(track));
    }
}
