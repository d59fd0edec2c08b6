using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Audio;
using Engine.Routines;
using Engine.Time;

// The clips: where they come from, and how long they stay once nobody plays them.
public sealed partial class AudioPlayer
{
    private const string DefaultBundleName = "audio/_default";

    /// <summary>Null stands for an asset that is no sound.</summary>
    private readonly Dictionary<string, SoundClip?> _loadedClipDict = [];

    /// <summary>The clips that nobody plays, with the game time at which their last play stopped.</summary>
    private readonly Dictionary<string, float> _stopAudioDict = new(MaxCacheAudioNum);
    private readonly Dictionary<string, GameAssetRequest> _loadAudioRequest = [];
    private Bundle? preloadDefaultAudioBundle;
    private RoutineHandle? _preloading;

    private bool IsPreloading => _preloading is { IsDone: false };

    /// <summary>Begins to load the bundle of the common sounds, which cannot be found without it.</summary>
    public void Preload()
    {
        if (!IsAudioABLoaded() && !IsPreloading)
            _preloading = RunRoutine(LoadDefaultBundle());
    }

    /// <summary>A routine that loads the clip, so that a later play begins at once.</summary>
    public IEnumerator LoadAudio(string? name) => LoadAudioAsync(name);

    /// <summary>A clip that is being played stays, or its sound would break off.</summary>
    public void UnLoadAudio(string? name)
    {
        if (!string.IsNullOrEmpty(name) && !IsPlayed(name))
            Unload(name);
    }

    /// <summary>Has no effect: clips expire by themselves.</summary>
    public void UnloadAll()
    {
    }

    /// <summary>In seconds; 0 unless the clip is loaded.</summary>
    public float GetAudioClipDuration(string? name) => _loadedClipDict.GetValueOrDefault(name ?? "")?.Length ?? 0;

    private bool IsAudioABLoaded() => preloadDefaultAudioBundle != null;

    private bool IsLoaded(string name) => _loadedClipDict.ContainsKey(name);

    private IEnumerator LoadDefaultBundle()
    {
        AssetBundleOperation load = AssetBundleManager.Load(DefaultBundleName);
        yield return load;
        preloadDefaultAudioBundle = load.assetBundle;
    }

    private IEnumerator LoadAudioAsync(string? name)
    {
        if (string.IsNullOrEmpty(name) || IsLoaded(name))
            yield break;

        // Nobody waits for the preload, so the first click may well come before its end.
        if (IsPreloading)
            yield return _preloading;

        if (preloadDefaultAudioBundle?.Load<SoundClip>(name) is { } common)
        {
            _loadedClipDict[name] = common;
            yield break;
        }

        // A sound that does not exist, or not yet as on the update screen, is silence and no error.
        string path = "audio/" + name;
        GameAssetRequest.ParsePath(path, out _, out string bundle);
        if (AssetBundleManager.loader.IsListed(bundle))
            yield return GameAssets.Fetch<EngineObject>(path, request => Keep(name, request));
        else if (AssetBundleManager.loader.HasManifest)
            Debug.LogWarning($"There is no sound \"{name}\".");
    }

    /// <summary>Holds one reference a clip, however many plays have asked for it meanwhile.</summary>
    private void Keep(string name, GameAssetRequest request)
    {
        if (request.asset != null && _loadedClipDict.TryAdd(name, request.asset as SoundClip))
            _loadAudioRequest[name] = request;
        else
            request.Unload();
    }

    private void Unload(string name)
    {
        _loadedClipDict.Remove(name);
        _stopAudioDict.Remove(name);
        if (_loadAudioRequest.Remove(name, out GameAssetRequest? request))
            request.Unload();
    }

    private void OnPlayAudio(string name) => _stopAudioDict.Remove(name);

    private void OnStopAudio(string name)
    {
        if (IsLoaded(name) && !IsPlayed(name))
            _stopAudioDict.TryAdd(name, GameClock.Now);
    }

    private bool IsPlayed(string name)
    {
        foreach (PlayingAudio play in _playingAudioDict.Values)
        {
            if (play.name == name)
                return true;
        }
        return false;
    }

    private void UnloadOldestIdleClip()
    {
        if (_stopAudioDict.Count <= MaxCacheAudioNum)
            return;

        (string name, float stoppedAt) = _stopAudioDict.MinBy(clip => clip.Value);
        if (stoppedAt < GameClock.Now)
            UnLoadAudio(name);
    }
}
