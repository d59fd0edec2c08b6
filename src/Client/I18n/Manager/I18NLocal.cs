/*
 * Loads one language in stages and answers lookups from what has arrived. RetrieveAndParse reads
 * the table of bundles, then loads those marked for the start, then the patches, reports, and
 * leaves the deferred ones to a background routine. Normal bundles pass through LoadOnce, which
 * prevents double loads by name, and PushToNormalPackage, which takes ownership; patches go into a
 * list sorted by priority. A lookup asks the patches first, then the bundle, and starts a load
 * when the bundle is absent. Dispose stops the background work and releases everything, and later
 * arrivals are disposed on sight.
 */
using System.Collections;
using Engine;
using Engine.Audio;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using static I18NResBundleConfigItem;

/// <summary>All that is loaded of one language: its table of bundles, the bundles, and the patches that override them.</summary>
public sealed class I18NLocal : IDisposable
{
    private const string LogTag = "I18NLocal:";

    /// <summary>
    /// Keyed by the bundle's configured name, which has to equal the "type.category" key that
    /// lookups build.
    /// </summary>
    private readonly Dictionary<string, I18NBundleManager> _dicBundleManager = [];
    /// <summary>
    /// Sorted by falling priority, so the first patch that has an answer is the right one. Insert
    /// only through PushToPatches.
    /// </summary>
    private readonly List<I18NBundleManager> _listPatchBundleManager = [];
    /// <summary>
    /// Handles of the loads started by RunInBackground, kept so that Dispose can stop them.
    /// </summary>
    private readonly List<RoutineHandle?> _listRunningRoutines = [];
    /// <summary>
    /// Names of normal bundles being loaded now. LoadOnce adds and removes them; other callers wait
    /// or skip while a name is here.
    /// </summary>
    private readonly HashSet<string> _bundlesInFlight = [];
    private readonly I18NLocalBundleConf _localBundleConf = new();
    /// <summary>
    /// False during the first load, when arriving bundles need no change event of their own. From
    /// then on each newly registered bundle raises one.
    /// </summary>
    private bool _isReady;
    /// <summary>
    /// Set once and never reset. Loads that finish afterwards must dispose their result, since
    /// nobody would release it any more.
    /// </summary>
    private bool _isDisposed;

    public I18NLocal()
    {
    }

    public I18NLocal(string localName) => Name = localName;

    public string Name { get; set; } = "";

    public I18NLocalConfig? LocalConf { get; set; }

    /// <summary>Loads the language. It reports once its first bundles and its patches are there; deferred ones follow.</summary>
    public IEnumerator RetrieveAndParse(I18NLocalConfig? config, Action<bool, string?, object?>? onComplete)
    {
        if (config == null)
        {
            onComplete?.Invoke(false, LogTag + "Local Config = null", this);
            yield break;
        }

        LocalConf = config;
        string? failure = null;
        // The table must be read first: the steps below find their entries in it.
        yield return ReadBundleConf(config, reason => failure = reason);
        if (failure != null)
        {
            Debug.LogError(failure);
            onComplete?.Invoke(false, failure, this);
            yield break;
        }

        bool succeeded = false;
        // A failed bundle decides the reported result, but the patches are loaded all the same,
        // and their own result is ignored. The ready mark is set before the report, so a bundle
        // that arrives from then on announces itself. Deferred bundles start only after a success,
        // as the receiver may dispose a language that failed.
        yield return LoadDefaultBundles((succ, _, _) => succeeded = succ);
        yield return LoadPatchBundles(null);
        _isReady = true;
        onComplete?.Invoke(succeeded, null, this);
        if (succeeded)
            RunInBackground(LoadDeferredBundles(null));
    }

    public IEnumerator LoadDefaultBundles(Action<bool, string?, object?>? onComplete) =>
        LoadSpecPolicyBundles(BundleLoadPolicy.LoadOnInit, onComplete);

    public IEnumerator LoadDeferredBundles(Action<bool, string?, object?>? onComplete) =>
        LoadSpecPolicyBundles(BundleLoadPolicy.Deferred, onComplete);

    public IEnumerator LoadSpecPolicyBundles(BundleLoadPolicy policy, Action<bool, string?, object?>? onComplete)
    {
        // One failure turns the whole result false but does not stop the loop, so the remaining
        // bundles still load. With no matching entries the result is true.
        bool succeeded = true;
        foreach (I18NResBundleConfigItem entry in FilterSpecPolicyBundleEntries(policy))
            yield return LoadOnce(entry, (succ, _, _) => succeeded &= succ);
        onComplete?.Invoke(succeeded, null, null);
    }

    /// <summary>Loads all patches, whatever their policy. One that fails is left out, and the language works without it.</summary>
    public IEnumerator LoadPatchBundles(Action<bool, string?, object?>? onComplete)
    {
        // The entries are collected first because loading takes many steps, while the loop over
        // the table runs in one go.
        List<I18NResBundleConfigItem> entries = [];
        _localBundleConf.LoopPatchBundleEntries(entries.Add);
        bool succeeded = true;
        // The callback runs once for each patch. A failed one hands over null, which PushToPatches
        // ignores.
        yield return LoadBundlesParallel(entries, (succ, _, obj) =>
        {
            succeeded &= succ;
            PushToPatches(obj);
        });
        onComplete?.Invoke(succeeded, null, null);
    }

    public IEnumerator LoadBundleSpecified(string bundleName, Action<bool, string?, object?>? onComplete)
    {
        if (_localBundleConf.GetBundleEntry(bundleName) is { } entry)
        {
            yield return LoadOnce(entry, onComplete);
            yield break;
        }

        Debug.LogError(LogTag, "LoadBundleSpecified,", "BundleConfig Not Found:", bundleName);
        onComplete?.Invoke(false, null, null);
    }

    /// <summary>Loads the bundles one after another, and reports each.</summary>
    public IEnumerator LoadBundlesParallel(List<I18NResBundleConfigItem> needLoadBundleList, Action<bool, string?, object?>? onComplete)
    {
        // The next load begins only when the previous one has ended and reported, so patches of
        // equal priority arrive in the order of the configuration.
        foreach (I18NResBundleConfigItem entry in needLoadBundleList)
            yield return LoadBundle(entry, onComplete);
    }

    /// <summary>Loads a bundle without registering it: the <see cref="I18NBundleManager"/> in the report is the caller's.</summary>
    public IEnumerator LoadBundle(I18NResBundleConfigItem configItem, Action<bool, string?, object?>? onComplete) =>
        new I18NBundleManager(configItem).RetrieveAndParse(configItem, onComplete);

    /// <summary>
    /// Takes a loaded bundle over. A second of the same name, or one that comes too late, is disposed. One that joins a language which is
    /// in use already brings what open screens have asked for in vain, or new words for their texts.
    /// </summary>
    public void PushToNormalPackage(bool succ, string? reason, object? obj)
    {
        // A null from a failed load is ignored. A bundle that is already registered must return
        // here too, or the failing TryAdd below would dispose the one in use.
        if (obj is not I18NBundleManager bundle || _dicBundleManager.ContainsValue(bundle))
            return;

        // TryAdd keeps the first bundle of a name. The event is posted, not raised here, so
        // listeners do not run in the middle of this load. The text bundle announces new words;
        // other bundles announce only new resources.
        if (_isDisposed || !_dicBundleManager.TryAdd(bundle.Name, bundle))
            bundle.Dispose();
        else if (_isReady)
            MainThread.Post(bundle.Name == I18NGameResType.Language ? Language.RaiseChanged : Language.RaiseResourcesChanged);
    }

    public List<I18NResBundleConfigItem> FilterSpecPolicyBundleEntries(BundleLoadPolicy policy)
    {
        List<I18NResBundleConfigItem> entries = [];
        _localBundleConf.LoopNormalBundleEntries(entries.Add);
        return entries.FindAll(entry => entry.LoadPolicy == policy);
    }

    /// <summary>The name of the bundle: "type.category", or the type alone.</summary>
    public string? TryGetBundleKey(string? type, string? category)
    {
        // Type "a" with category "b" gives "a.b"; type "a" with a null or empty category gives
        // "a". Wildcards are replaced afterwards, and an empty outcome is logged and answered with
        // null, which the lookups treat as not found.
        if (I18NUrlProcessor.ReplaceWildcard(string.IsNullOrEmpty(category) ? type ?? "" : $"{type}.{category}") is { Length: > 0 } key)
            return key;

        Debug.LogError(LogTag, "res key invalid(null)");
        return null;
    }

    /// <summary>Starts no load.</summary>
    public bool Contains(string key, string type, string? category)
    {
        if (TryGetBundleKey(type, category) is not { } bundleKey)
            return false;

        // Only patches aimed at this bundle count. They can answer even while the bundle itself is
        // not loaded.
        foreach (I18NBundleManager patch in _listPatchBundleManager)
        {
            if (patch.BundleConfig?.PatchTo == bundleKey && patch.ContainsResource(key))
                return true;
        }
        return _dicBundleManager.GetValueOrDefault(bundleKey)?.ContainsResource(key) ?? false;
    }

    /// <summary>Whether the language has such a bundle, which is not loaded yet.</summary>
    internal bool Awaits(string type, string? category) =>
        TryGetBundleKey(type, category) is { } bundleKey
        && !_dicBundleManager.ContainsKey(bundleKey) && _localBundleConf.GetBundleEntry(bundleKey) != null;

    /// <summary>Asks the bundle's patches, then the bundle. One that is not loaded yet starts to load, for later lookups.</summary>
    /// <exception cref="InvalidCastException">The key names an object of another type.</exception>
    public bool TQuery<T>(out T? result, string key, string type, string? category)
        where T : class
    {
        result = null;
        if (TryGetBundleKey(type, category) is not { } bundleKey)
            return false;

        // The first usable hit wins, which is the one of highest priority. An entry whose engine
        // object is missing is passed over, so a lower patch or the bundle itself can still
        // answer.
        foreach (I18NBundleManager patch in _listPatchBundleManager)
        {
            if (patch.BundleConfig?.PatchTo == bundleKey && patch.TQuery(out result, key) && !EngineObject.Missing(result))
                return true;
        }

        // A loaded bundle has the final word: when it lacks the key, no load is started.
        if (_dicBundleManager.TryGetValue(bundleKey, out I18NBundleManager? bundle))
            return bundle.TQuery(out result, key);

        // This lookup still fails. The load runs in the background, and its arrival raises the
        // change event that lets the asker try again.
        LoadForLaterLookups(bundleKey);
        result = null;
        return false;
    }

    public bool QueryText(out string? result, string key, string type, string? category) => TQuery(out result, key, type, category);

    public bool QuerySprite(out Sprite? result, string key, string type, string? category) => TQuery(out result, key, type, category);

    public bool QueryAudio(out SoundClip? result, string key, string type, string? category) => TQuery(out result, key, type, category);

    public bool QueryTexture2D(out Texture? result, string key, string type, string? category) => TQuery(out result, key, type, category);

    public bool QuerySceneObject(out SceneObject? result, string key, string type, string? category) =>
        TQuery(out result, key, type, category);

    public void Dispose()
    {
        // The mark comes first, so that a load still running elsewhere disposes its bundle instead
        // of registering it. The routines are stopped before the collections are released, since
        // they could otherwise add to them.
        _isDisposed = true;
        _listRunningRoutines.ForEach(I18NRoutineExecutor.Instance.Stop);
        _listRunningRoutines.Clear();
        foreach (I18NBundleManager bundle in _dicBundleManager.Values.Concat(_listPatchBundleManager))
            bundle.Dispose();
        _dicBundleManager.Clear();
        _listPatchBundleManager.Clear();
    }

    private IEnumerator ReadBundleConf(I18NLocalConfig config, Action<string> fail)
    {
        using II18NResourceRetriever? retriever = I18NResourceRetrieverFactory.GetRetriever(config.RetrieverType);
        if (retriever == null)
        {
            fail("RetrieveAndParse,resourceRetriever config incorrect:" + config.RetrieverType);
            yield break;
        }

        // The format is what follows the last dot, without the query: "conf/en.json?v=3" gives
        // "json?v=3" and then "json".
        string path = config.ResourcePath ?? "", format = path.Split('.')[^1].Split('?')[0];
        var file = new I18NFetch(retriever, path);
        // Only a file that arrived but cannot be parsed is fetched again. Missing bytes or an
        // unsupported format end the routine at once, for another copy would not change the
        // format.
        do
        {
            yield return file.Run();
            if (file.Bytes == null || !I18NConfParserFactory.CheckIfSupportType(format))
            {
                fail(file.Bytes == null ? "RetrieveAndParse:resourceRawBytes = null" : "RetrieveAndParse:extension not support:" + format);
                yield break;
            }

            if (_localBundleConf.ParseMetaInfoConfig(format, file.Bytes))
                yield break;
        }
        while (file.RejectAndRetry());

        fail("RetrieveAndParse:config is damaged:" + path);
    }

    /// <summary>Loads and registers a normal bundle, unless it is there; whoever asks while it is on its way waits for that load.</summary>
    private IEnumerator LoadOnce(I18NResBundleConfigItem entry, Action<bool, string?, object?>? onComplete)
    {
        // Checks once a frame while another routine loads the same name. If that load fails, the
        // waiting caller goes on and tries for itself.
        string name = entry.Name ?? "";
        while (_bundlesInFlight.Contains(name))
            yield return null;

        string? failure = null;
        // After the wait the bundle may be there already, or the language may be disposed; in both
        // cases nothing is loaded.
        if (!_isDisposed && !_dicBundleManager.ContainsKey(name))
        {
            // The name is taken out in the finally block, because a load that is stopped or throws
            // would otherwise leave later callers waiting for ever.
            _bundlesInFlight.Add(name);
            try
            {
                // The bundle is registered inside the report, so it is in the dictionary before
                // this routine goes on to look for it.
                yield return LoadBundle(entry, (succ, reason, obj) =>
                {
                    failure = reason;
                    PushToNormalPackage(succ, reason, obj);
                });
            }
            finally
            {
                _bundlesInFlight.Remove(name);
            }
        }

        // Success means that the bundle is registered now, whoever loaded it. A caller that only
        // waited thus gets true and the bundle as well.
        onComplete?.Invoke(_dicBundleManager.TryGetValue(name, out I18NBundleManager? bundle), failure, bundle);
    }

    private void LoadForLaterLookups(string bundleKey)
    {
        Debug.LogWarning(LogTag, "bundle not loaded:", bundleKey);
        // A name missing from the table is an error, as no load can help. One already on its way
        // is left alone, so repeated lookups do not pile up waiting routines.
        if (_localBundleConf.GetBundleEntry(bundleKey) is not { } entry)
            Debug.LogError(LogTag, "bundle conf not find:", bundleKey);
        else if (!_bundlesInFlight.Contains(bundleKey))
            RunInBackground(LoadOnce(entry, null));
    }

    /// <summary>Keeps the patches by falling priority; among equals the one configured first is asked first.</summary>
    private void PushToPatches(object? obj)
    {
        if (obj is not I18NBundleManager patch)
            return;

        // The insertion index is the number of patches with at least this priority. With
        // priorities 5, 3, 1 and a new 3, two qualify, so it goes to index 2 and gives 5, 3, 3, 1,
        // behind its equal.
        if (_isDisposed)
            patch.Dispose();
        else
            _listPatchBundleManager.Insert(_listPatchBundleManager.Count(other => PriorityOf(other) >= PriorityOf(patch)), patch);

        // The configuration is set here, since LoadBundle constructs each manager with its entry.
        static int PriorityOf(I18NBundleManager bundle) => bundle.BundleConfig!.Priority;
    }

    private void RunInBackground(IEnumerator routine)
    {
        // Finished handles are dropped on each start, so the list does not grow with every load; a
        // null handle counts as finished. After Dispose nothing new is started.
        _listRunningRoutines.RemoveAll(handle => handle?.IsDone ?? true);
        if (!_isDisposed)
            _listRunningRoutines.Add(I18NRoutineExecutor.Instance.Start(routine));
    }
}
