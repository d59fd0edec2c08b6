/*
 * Loads one bundle in the background, as a routine that LoadInternal has started when no load of
 * that name is under way. StartLoad waits for a place, lets TryLoad make up to four tries, and has
 * Finish store the bundle or note the error. The value in _allProgress ties this to the rest:
 * below 1 it marks a running load, and 1 tells EachFrame that the load has ended. So the bundle
 * must be stored before 1 is set.
 */
using System.Collections;
using Engine.Assets;
using Engine.Time;
using glib;

public sealed partial class AssetBundleLoader
{
    public const int MaxLoadFromFileCount = 8;

    /// <summary>Seconds without progress after which a try to fetch a bundle from outside the package is given up.</summary>
    public static float ProgressTimeout = 10;

    private const float PackageProgressTimeout = 2;
    private const float PauseAfterStall = 0.5f;
    /// <summary>
    /// Keeps a load that reports 1 but has not ended below 1, or LoadInternal could start it a
    /// second time.
    /// </summary>
    private const float HighestUnfinishedProgress = 0.9999f;
    /// <summary>
    /// Only a stall leads to another try. A package bundle that never moves fails after about 18
    /// seconds: four times 4 idle seconds and a pause of 0.5.
    /// </summary>
    private const int Tries = 4;
    private const int FramesBetweenWaitingLines = 60;

    private int _loadingFromFileCount;

    private IEnumerator StartLoad(string name, string url)
    {
        Debug.Log($"StartLoad: name={name}, path={url}");
        SetProgress(name, 0);
        var load = new RunningLoad(name, url);
        bool isFileLoad = load.IsFromPackage || IsCached(name);
        for (int frames = 0; isFileLoad && _loadingFromFileCount >= MaxLoadFromFileCount; frames++)
        {
            if (frames % FramesBetweenWaitingLines == 0)
                Debug.Log("maxloading! waiting to load assetbundle:" + name);
            yield return null;
        }

        // No yield lies between the check above and this line, so no other load can take the place
        // meanwhile, and the finally block gives back just what was taken.
        _loadingFromFileCount += isFileLoad ? 1 : 0;
        try
        {
            // TryLoad leaves Variant null after a stall; a loader that ended with an error stays
            // set, and Finish reports it without another try.
            for (int tries = 0; tries < Tries && load.Variant is null; tries++)
                yield return TryLoad(load);
            Finish(load);
        }
        finally
        {
            // Also after an exception, or when the loader is destroyed: nobody waits for ever, and no file or bundle stays behind.
            load.GiveUpTry();
            SetProgress(name, 1);
            _loadingFromFileCount -= isFileLoad ? 1 : 0;
        }
    }

    /// <summary>Leaves the load without a variant when the try has stalled.</summary>
    private IEnumerator TryLoad(RunningLoad load)
    {
        ABLoaderInterface variant = ChooseVariant(load);
        // Set before the first yield, so that the finally block in StartLoad can dispose of the
        // loader if the routine ends early.
        load.Variant = variant;
        load.TryBegan = GameClock.Now;
        yield return variant.Start();
        Debug.Log($"start to load ab:{load.Name}, cached:{IsCached(load.Name)}, init-progress={variant.progress}, loader={variant}");

        // Doubled below while progress stands at 0 or 1: a package load may idle 4 seconds there,
        // but 2 in between.
        float idleLimit = load.IsFromPackage ? PackageProgressTimeout : ProgressTimeout;
        float progress = 0;
        float changed = GameClock.Now;
        for (int frames = 1; !variant.isDone; frames++)
        {
            if (variant.progress != progress)
            {
                progress = variant.progress;
                changed = GameClock.Now;
            }
            else if (GameClock.Now - changed is var idle && idle > (progress is 0 or 1 ? 2 * idleLimit : idleLimit))
            {
                Debug.LogError($"idle while loading ab, ab={load.Name}, loader={variant}, process={progress}, duration={idle}s");
                load.GiveUpTry();
                yield return Yielders.GetWaitForSeconds(PauseAfterStall);
                yield break;
            }

            if (frames % Math.Max(1, Config.TargetFrameRate) == 0)
                Debug.Log($"loading ab={load.Name}, process={progress}, loader={variant}");
            SetProgress(load.Name, Math.Min(progress, HighestUnfinishedProgress));
            yield return null;
        }
    }

    private ABLoaderInterface ChooseVariant(RunningLoad load)
    {
        if (!load.IsFromPackage)
            return new EngineWebRequestABLoader(load.Url, (uint)GetVersionCode(load.Url));

        Debug.Log("do load ab:" + load.Name);
        return new CFileABLoader(load.Name, G.VersionSystem.GetRealFilePath(load.Url));
    }

    private void Finish(RunningLoad load)
    {
        ABLoaderInterface? variant = load.Variant;
        variant?.DoOnAbLoaded();
        if (variant?.assetBundle is { } bundle)
            Arrive(load, bundle);
        else
            Fail(load.Name, variant is null ? "Load Idle" : variant.error is { Length: > 0 } error ? error : "AssetBundle is null");

        // Cleared first, so that GiveUpTry in the finally block finds nothing and does not unload
        // the bundle just handed over.
        load.Variant = null;
        variant?.Dispose();
    }

    private void Arrive(RunningLoad load, Bundle bundle)
    {
        // Everybody has let go meanwhile, or a synchronous load has taken the place.
        if (GetReferencedCount(load.Name) < 1 || !_loadedAssetBundles.TryAdd(load.Name, bundle))
        {
            bundle.Unload(withObjects: false);
        }
        else if (Log.enabled)
        {
            float waited = load.TryBegan - load.Began;
            float loaded = GameClock.Now - load.TryBegan;
            Debug.LogWithTag(
                DebugTag, $"<color=#03FF00>Load AssetBundle success.</color> ab:{load.Name} WaitTime:{waited:F4}; LoadTime:{loaded:F4}");
        }
    }

    /// <summary>
    /// The error goes to the first waiting operation of exactly this name. When a dependency fails,
    /// that is an operation for the dependency itself, if there is one.
    /// </summary>
    private void Fail(string name, string error)
    {
        if (_inProgressOperations.Find(operation => operation.assetBundleName == name) is { } first)
            first.error = error;
        Log.Message($"Load AssetBundle error. AssetBundleName:{name}, Error:{error}");
    }

    private sealed class RunningLoad(string name, string url)
    {
        public string Name => name;

        public string Url => url;

        public bool IsFromPackage => VersionSystemConst.IsStreamingAssetsPath(url);

        public float Began { get; } = GameClock.Now;

        public float TryBegan { get; set; }

        public ABLoaderInterface? Variant { get; set; }

        public void GiveUpTry()
        {
            Variant?.UnloadAssetBundleOnTimeout();
            Variant?.Dispose();
            Variant = null;
        }
    }
}
