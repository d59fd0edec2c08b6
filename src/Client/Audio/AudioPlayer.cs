using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Audio;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;

/// <summary>
/// The one player of sounds and music. A clip is played by its name; the id of the play stops or pauses it later. Ids count up from 1,
/// and 0 means no play.
/// </summary>
[BuiltInOnly]
public sealed partial class AudioPlayer : Component
{
    /// <summary>The most idle sources that are kept.</summary>
    public const int SourcePoolSize = 8;

    /// <summary>The most idle clips that are kept.</summary>
    public const int MaxCacheAudioNum = 20;

    /// <summary>The share of its volume that music keeps while a guide speaks.</summary>
    public const float MusicGuideVolumeRate = 0.3f;

    [ForScripts]
    public const string AudioAssetBundleName = "audio_on_init";

    [ForScripts]
    public static string AudioPreloadAssetPath = "GameModuleRoot/Audio/_default";

    private const string SparedByStopAll = "backgroundMusic.mp3";
    private const float MusicStartDelay = 0.1f;
    private const float DuckingSeconds = 0.2f;

    private static AudioPlayer? _instance;

    private readonly Wait _checkInterval = Wait.Seconds(1);
    private readonly Dictionary<int, PlayingAudio> _playingAudioDict = [];
    private readonly Stack<SoundSource> _audioSourcePool = new(SourcePoolSize);

    static AudioPlayer() => GameLoop.Resetting += () => PlayingAudio.increment = 0;

    public static AudioPlayer Instance =>
        _instance = _instance.OrNull() ?? SceneObject.CreateKept<AudioPlayer>(nameof(AudioPlayer));

    public override void Created()
    {
        if (_instance != null && _instance != this)
            DestroyNow(this);
        else
            SoundSource.SharedVolume = static () => Settings.sound * Settings.GlobalVolumeMultiplier;
    }

    public override void FirstFrame() => RunRoutine(CheckExpiredToUnload());

    public static int Play(string? name) => Instance.PlayByName(name);

    /// <summary>Starts the object's own source unless it plays, or stops it.</summary>
    public static void PlayOrPauseAudioSource(SceneObject? obj, bool play)
    {
        if (SourceOf(obj) is { } source && source.IsPlaying != play)
            PlayOrStop(source, play);
    }

    /// <summary>From then on the object's own source follows no setting any more: whoever sets its volume sees to that.</summary>
    public static void ControllAudioSourceVolume(SceneObject? obj, float value)
    {
        if (SourceOf(obj) is not { } source)
            return;

        source.Volume = value;
        source.IgnoresSharedVolume = true;
    }

    /// <summary>Starts the object's own source anew, or stops it. The volume of sounds does not concern it.</summary>
    public void PlayMusic(SceneObject? obj, bool play)
    {
        if (SourceOf(obj) is not { } source)
            return;

        source.IgnoresSharedVolume = true;
        PlayOrStop(source, play);
    }

    public int PlayByName(string? name) => Play(new AudioParms(name), null);

    /// <param name="callBack">Gets true when the play has ended, in whatever way; a missing clip ends it too.</param>
    public int Play(AudioParms parms, Action<bool>? callBack)
    {
        if (string.IsNullOrEmpty(parms.name))
            return 0;

        var play = new PlayingAudio(parms, callBack);
        _playingAudioDict.Add(play.id, play);
        OnPlayAudio(parms.name);
        RunRoutine(PlayInternal(play, parms));
        return play.id;
    }

    public void Stop(int id) => End(id, unloadClip: false);

    public void StopAndDispose(int id) => End(id, unloadClip: true);

    public void StopAll() => StopWhere(static play => play.name != SparedByStopAll);

    /// <summary>False for a play that is over or has not begun to sound.</summary>
    public bool Pause(int id) => PauseAudio(id, true);

    /// <inheritdoc cref="Pause"/>
    public bool UnPause(int id) => PauseAudio(id, false);

    public void ChangeSoundVolume(float volume) => ChangeAudioVolume(volume, AudioType.Sound);

    public void ChangeMusicVolume(float musicVolume) => ChangeAudioVolume(musicVolume, AudioType.Music);

    public float GetMusicVolume() => MusicSources().LastOrDefault()?.Volume ?? 0;

    public void DownMusic(float miniVolume) => TweenMusicVolume(Settings.music * MusicGuideVolumeRate * miniVolume);

    public void UpMusic() => TweenMusicVolume(Settings.music);

    /// <summary>For hooks that also run while everything is torn down, when the player must not come back.</summary>
    internal static void StopIfPlaying(int id) => _instance?.Stop(id);

    private static SoundSource? SourceOf(SceneObject? obj) => obj == null ? null : obj.Get<SoundSource>();

    private static void PlayOrStop(SoundSource source, bool play)
    {
        if (play)
            source.Play();
        else
            source.Stop();
    }

    private IEnumerator PlayInternal(PlayingAudio play, AudioParms parms)
    {
        string name = play.name!;
        if (!IsLoaded(name))
            yield return LoadAudio(name);

        SoundClip? clip = _loadedClipDict.GetValueOrDefault(name);
        if (clip != null && parms.delay > 0)
            yield return Yielders.GetWaitForSeconds(parms.delay);

        if (!_playingAudioDict.ContainsKey(play.id))
            OnStopAudio(name); // The clip may have arrived after the stop, and must expire like any other.
        else if (clip == null)
            Stop(play.id);
        else
            play.source = StartSource(clip, parms);
    }

    private SoundSource StartSource(SoundClip clip, AudioParms parms)
    {
        bool isMusic = parms.type == AudioType.Music;
        SoundSource source = RetriveSource();
        source.PlayWhenEnabled = false;
        source.Clip = clip;
        source.Loop = parms.loop;
        source.Volume = isMusic ? Settings.music : Settings.sound;
        source.IgnoresSharedVolume = true;
        source.Pitch = parms.pitch;
        source.IsEnabled = true;
        source.PlayAfter(isMusic ? MusicStartDelay : 0);
        return source;
    }

    private void End(int id, bool unloadClip)
    {
        if (!_playingAudioDict.TryGetValue(id, out PlayingAudio? play))
            return;

        // The callback may stop this very play again, which then finds no callback and leaves nothing to do here.
        string name = play.name!;
        Action<bool>? finished = play.finishCallBack;
        play.finishCallBack = null;
        Guarded.Run(finished, true, this);

        RecycleSource(play.source);
        _playingAudioDict.Remove(id);
        if (unloadClip)
            UnLoadAudio(name);
        OnStopAudio(name);
        play.Dispose();
    }

    private void StopWhere(Predicate<PlayingAudio> isDue)
    {
        // The callbacks may begin other plays, which go on.
        int newest = PlayingAudio.increment;
        while (FindPlay(isDue, newest) is { } due)
            Stop(due.id);
    }

    private PlayingAudio? FindPlay(Predicate<PlayingAudio> fits, int newest)
    {
        foreach (PlayingAudio play in _playingAudioDict.Values)
        {
            if (play.id <= newest && fits(play))
                return play;
        }
        return null;
    }

    private IEnumerator CheckExpiredToUnload()
    {
        while (true)
        {
            StopWhere(static play => play is { isPause: false, source: { IsPlaying: false, Loop: false } });
            UnloadOldestIdleClip();
            yield return _checkInterval;
        }
    }

    private bool PauseAudio(int id, bool pause)
    {
        if (_playingAudioDict.GetValueOrDefault(id) is not { source: { } source } play)
            return false;

        if (pause)
            source.Pause();
        else
            source.Resume();
        play.isPause = pause;
        return true;
    }

    private void ChangeAudioVolume(float volume, AudioType audioType)
    {
        foreach (PlayingAudio play in _playingAudioDict.Values)
        {
            if (play.type != audioType || play.source is not { } source)
                continue;

            // A fade that is still running would go on towards the old volume.
            Tween.KillAllOn(source);
            source.Volume = volume;
        }
    }

    private void TweenMusicVolume(float volume)
    {
        foreach (SoundSource source in MusicSources())
            source.TweenVolume(volume, DuckingSeconds);
    }

    private IEnumerable<SoundSource> MusicSources() =>
        _playingAudioDict.Values.Where(play => play.type == AudioType.Music).Select(play => play.source).OfType<SoundSource>();

    private SoundSource RetriveSource() => _audioSourcePool.TryPop(out SoundSource? idle) ? idle : Owner.Add<SoundSource>();

    private void RecycleSource(SoundSource? source)
    {
        if (source == null)
            return;

        // A fade that is still running would go on with the source's next play.
        Tween.KillAllOn(source);
        source.IsEnabled = false;
        source.Clip = null;
        if (_audioSourcePool.Count < SourcePoolSize)
            _audioSourcePool.Push(source);
        else
            Destroy(source);
    }

    /// <summary>One play, from the call that asks for it until it is stopped.</summary>
    public sealed class PlayingAudio(AudioParms parms, Action<bool>? callBack)
    {
        /// <summary>The id given out last.</summary>
        public static int increment;

        public readonly int id = ++increment;
        public string? name = parms.name;
        public bool isPause;

        /// <summary>Null while the clip loads or the delay runs.</summary>
        public SoundSource? source;
        public AudioType type = parms.type;
        public Action<bool>? finishCallBack = callBack;

        public void Dispose()
        {
            name = null;
            source = null;
            finishCallBack = null;
        }
    }
}
