/*
 * Plays sounds through the AudioPlayer and checks what can be heard, which callbacks have come and
 * which clips stay loaded. Start, from the base class, returns once a sound is audible, while a
 * direct Play returns before its clip has loaded; tests choose between them to hit either state.
 * Pass then gives the periodic sweep time to collect ended sources and idle clips. The clip
 * lengths set in the base class decide which sounds have ended by then.
 */
using Engine.Audio;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class AudioPlayerTests : AudioTest
{
    private readonly List<bool> _finished = [];

    /// <summary>
    /// The asset requests not yet given back, that is, the clips the player still keeps loaded.
    /// </summary>
    private static string[] Held => [.. GameAssets.Requests.Where(request => !request.IsReleased).Select(request => request.path)];

    [Fact]
    public void A_click_before_the_preload_has_ended_sounds_and_is_swept_afterwards()
    {
        // An empty name plays nothing and returns 0 without using up an id, so the first real play
        // gets 1.
        Assert.Equal(0, AudioPlayer.Play(""));
        Assert.Equal(1, Start(new AudioParms("click").Pitch(1.5f), _finished.Add));
        Assert.Equal((0.8f, 1.5f), (Sounding[0].Volume, Sounding[0].Pitch));

        Pass(1.3);

        Assert.Equal([true], _finished);
        Assert.Equal(2, Start(new AudioParms("click")));
        // The second play took over the swept source instead of adding another.
        Assert.Single(Player.GetAll<SoundSource>());
    }

    [Fact]
    public void An_objects_own_sound_waits_for_the_game_and_lasts_while_it_is_shown()
    {
        var owner = new SceneObject { Active = false };
        var sound = owner.Add<PlayAudioOnAwake>();
        sound.audioName = "click";
        sound.loop = true;
        owner.Active = true;
        Pass(0.5);
        Assert.Empty(Heard);

        Global.gameStatus = GameStatus.Playing;
        // The owner was shown before the game began, so it is hidden and shown again. One sound in
        // the end means that the two showings did not add up, and after 3 seconds only the loop
        // keeps a clip of 0.2 seconds audible.
        owner.Active = false;
        owner.Active = true;
        Pass(3);
        Assert.Single(Heard);

        owner.Active = false;
        Step();
        Assert.Empty(Heard);
    }

    [Fact]
    public void A_missing_clip_ends_its_play_with_a_warning()
    {
        Player.Play(new AudioParms("nothing").Delay(5), _finished.Add);
        // The play ends long before its delay of 5 seconds, so a missing clip is noticed on
        // loading, not when the sound is due.
        Pass(0.2);

        Assert.Equal([true], _finished);
        Assert.Empty(GameAssets.Requests);
        Assert.Single(Logged, entry => entry.Text.Contains("no sound \"nothing\""));
    }

    [Fact]
    public void Of_many_sources_eight_stay_for_later()
    {
        for (int i = 0; i < 12; i++)
            AudioPlayer.Play("click");
        StepUntil(() => Sounding.Length == 12);

        Pass(1.3);

        Assert.Equal(8, Player.GetAll<SoundSource>().Length);
        // Pooled sources must let go of their clip, or they would keep using one that may be
        // unloaded.
        Assert.All(Player.GetAll<SoundSource>(), source => Assert.Null(source.Clip));
    }

    [Fact]
    public void The_sweep_spares_what_loops_waits_or_is_paused()
    {
        Start(new AudioParms("click").Loop(), _finished.Add);
        int paused = Start(new AudioParms("sting"), _finished.Add);
        int waiting = Player.Play(new AudioParms("home").Delay(3), _finished.Add);
        Assert.True(Player.Pause(paused));
        // A play still in its delay can't be paused, so it starts on time below, once 3 seconds
        // have passed.
        Assert.False(Player.Pause(waiting));

        Pass(2.5);
        Assert.Equal(["click"], Heard);
        Pass(1);
        Player.UnPause(paused);

        Assert.Equal(["click", "sting", "home"], Heard);
        Assert.Empty(_finished);
    }

    [Fact]
    public void Only_the_twenty_first_idle_clip_pushes_the_oldest_out()
    {
        for (int number = 0; number < Voices - 1; number++)
            Player.Stop(Start(new AudioParms($"voice{number}")));
        Step();
        // Playing voice0 again makes it the most recent, which leaves voice1 as the oldest when
        // voice20 goes over the limit.
        Player.Stop(Start(new AudioParms("voice0")));
        Pass(2);
        Assert.Equal(20, Held.Length);

        Player.Stop(Start(new AudioParms("voice20")));
        Pass(3);

        Assert.Equal(20, Held.Length);
        Assert.DoesNotContain("audio/voice1", Held);
        Assert.Equal(0, Player.GetAudioClipDuration("voice1"));
    }

    [Fact]
    public void Clips_whose_plays_were_stopped_while_they_loaded_expire_too()
    {
        // Each play is stopped before its clip has arrived, so no source ever sounds; the loaded
        // clips must still enter the idle count, or all 21 would stay.
        for (int number = 0; number < Voices; number++)
            Player.Stop(AudioPlayer.Play($"voice{number}"));

        Pass(3);

        Assert.Equal(20, Held.Length);
        Assert.Empty(Player.GetAll<SoundSource>());
    }

    [Fact]
    public void Two_plays_of_a_clip_that_is_loading_leave_no_reference_behind()
    {
        // Both plays ask before the clip is there, so each may take a reference of its own, and
        // all of them must be given back.
        int first = AudioPlayer.Play("home"), second = AudioPlayer.Play("home");
        StepUntil(() => Sounding.Length == 2);

        Player.Stop(first);
        Player.StopAndDispose(second);

        Assert.Empty(Held);
    }

    [Fact]
    public void Disposing_one_play_leaves_the_other_plays_of_its_clip_their_sound()
    {
        int first = Start(new AudioParms("home")), second = Start(new AudioParms("home").Loop());
        Player.StopAndDispose(first);
        // Seven seconds exceed the clip's five, so the second play has to loop on a clip that the
        // first one's disposal left loaded.
        Pass(7);
        Assert.Equal(["home"], Heard);

        Player.StopAndDispose(second);
        Assert.Empty(Held);
    }

    [Fact]
    public void A_callback_may_stop_everything_which_spares_only_the_background_music()
    {
        Start(Music("backgroundMusic.mp3"));
        Start(Music("war"), _finished.Add);
        int id = Start(new AudioParms("home"), done =>
        {
            _finished.Add(done);
            // StopAll runs while Stop is still at work on this very play. Two entries in _finished
            // show that the callbacks of home and war came once each.
            Player.StopAll();
        });

        Player.Stop(id);
        Assert.Equal([true, true], _finished);
        Assert.Equal(["backgroundMusic"], Heard);

        // No source went into the pool twice.
        for (int i = 0; i < 3; i++)
            Start(new AudioParms("home"));
    }

    [Fact]
    public void Ducking_lowers_the_music_and_does_not_pass_to_the_next_user_of_its_source()
    {
        int music = Start(Music("home"));
        Player.DownMusic(1);
        Pass(0.25);
        // Ducking takes the volume to three tenths: 0.8 * 0.3 = 0.24.
        Assert.Equal(0.24, Player.GetMusicVolume(), 4);
        Player.UpMusic();
        Pass(0.25);
        Assert.Equal(0.8, Player.GetMusicVolume(), 4);

        // The music stops while it is being lowered, and the click then gets its source. A fade
        // still tied to that source would pull the click below 0.8.
        Player.DownMusic(0);
        Player.Stop(music);
        Start(new AudioParms("click").Loop());
        Pass(0.25);

        Assert.Equal(0.8f, Sounding[0].Volume);
    }

    [Fact]
    public void A_button_sounds_until_it_is_hidden()
    {
        Button button = Make<Button>();
        button.Owner.Active = false;
        button.Owner.Add<UIClickSound>().clickAudioName = "home";
        button.Owner.Active = true;

        button.Clicked.Invoke();
        StepUntil(() => Heard is ["home"]);
        // The clip lasts five seconds and no frame follows, so only the hiding can have silenced
        // it.
        button.Owner.Active = false;

        Assert.Empty(Heard);
    }
}
