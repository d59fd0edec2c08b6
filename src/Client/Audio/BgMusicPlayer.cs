/*
 * Holds the id of its own looping music play, separate from the one BgMusicUtils keeps, so a track
 * switch there does not stop this one.
 */
using Engine.Assets;
using Engine.Scene;

/// <summary>Starts the title music three seconds after its scene has begun, and ends it with the scene.</summary>
[BuiltInOnly]
public sealed class BgMusicPlayer : Component
{
    private const string Track = "BG_Games_Loop01.mp3";
    private const float StartDelay = 3;

    public static BgMusicPlayer? s_instance;

    private string? _audioName;
    private int _audioId;

    public override void Created()
    {
        s_instance = this;
        AddListener();
    }

    public override void FirstFrame() => CallLater(() => SwitchMusic(Track), StartDelay);

    /// <summary>
    /// Before the delay is over the id is still 0, which no play has, so nothing is stopped.
    /// </summary>
    public override void Destroying() => AudioPlayer.StopIfPlaying(_audioId);

    [ForScripts]
    public void AddListener()
    {
    }

    private void SwitchMusic(string audioName)
    {
        // Asking for the current track again leaves it running instead of starting it over.
        if (audioName != _audioName)
            (_audioName, _audioId) = (audioName, BgMusicUtils.Replace(_audioId, audioName));
    }

    [ForScripts]
    private void OnPlayAdventureBGM(object? obj)
    {
    }
}
