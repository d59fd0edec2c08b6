using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Tweening;

/// <summary>Changes the background music: the old track fades out, the new one fades in.</summary>
public static class BgMusicUtils
{
    /// <summary>The least time between the start of the fade and the new track.</summary>
    public static float BgMusicWaitDelay = 0.75f;
    public static float BgMusicFadeInTime = 1.5f;
    public static float BgMusicFadeOutTime = 0.75f;

    private static int currentAudioId;
    private static RoutineHandle? lastFadeRoutine;

    static BgMusicUtils() => GameLoop.Resetting += () => (currentAudioId, lastFadeRoutine) = (0, null);

    /// <summary>A scene change ends a switch that is still waiting.</summary>
    /// <param name="preAudioName">A lead-in that plays before the track, or null.</param>
    public static void FadeInOutMusic(string? audioName, string? preAudioName = null)
    {
        if (WebGLAudioPlayer.PlayBackgroundAudio(audioName))
            return;

        RoutineProxy.Stop(lastFadeRoutine);
        lastFadeRoutine = RoutineProxy.Start(FadeAndSwitch(audioName, preAudioName));
    }

    /// <summary>Pauses the track, and calls off a switch that is still waiting.</summary>
    public static void StopCurrentBgMusic()
    {
        RoutineProxy.Stop(lastFadeRoutine);
        AudioPlayer.Instance.Pause(currentAudioId);
    }

    public static void ContinueCurrentBgMusic() => AudioPlayer.Instance.UnPause(currentAudioId);

    /// <summary>Stops the play, loops the track in its place, and answers the new id.</summary>
    internal static int Replace(int id, string? audioName)
    {
        AudioPlayer.Instance.Stop(id);
        return AudioPlayer.Instance.Play(new AudioParms(audioName).Type(AudioType.Music).Loop(), null);
    }

    private static void SwitchMusic(string? audioName) => currentAudioId = Replace(currentAudioId, audioName);

    private static IEnumerator FadeAndSwitch(string? audioName, string? preAudioName)
    {
        AudioPlayer player = AudioPlayer.Instance;
        yield return player.LoadAudio(audioName);
        yield return player.LoadAudio(preAudioName);

        DipVolume();
        if (!string.IsNullOrEmpty(preAudioName))
            SwitchMusic(preAudioName);
        yield return Yielders.GetWaitForSeconds(Math.Max(BgMusicWaitDelay, player.GetAudioClipDuration(preAudioName)));
        SwitchMusic(audioName);
    }

    /// <summary>Runs to its end by itself. It fades a share of the setting, so that music muted meanwhile stays silent.</summary>
    private static void DipVolume()
    {
        float share = 1;
        new TweenSequence().Append(FadeTo(0, BgMusicFadeOutTime)).Append(FadeTo(1, BgMusicFadeInTime));

        Tween FadeTo(float end, float seconds) => Tween.Value(() => share, SetShare, end, seconds);

        void SetShare(float value)
        {
            share = value;
            AudioPlayer.Instance.ChangeMusicVolume(share * Settings.music);
        }
    }
}
