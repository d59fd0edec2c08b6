using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using glib;

/// <summary>
/// Loads, counts and unloads bundles. A released bundle that has dependencies goes at once; any other waits its turn,
/// and is taken back without reading its file when it is needed again before that.
/// </summary>
[BuiltInOnly]
public sealed partial class AssetBundleLoader : Component
{
    /// <summary>The loader itself appends nothing to a bundle's name.</summary>
    [ForScripts]
    public const string AssetBundleFileExtension = ".bundle";

    private const string DebugTag = "AbLoader";
    private const int FramesBetweenUnloads = 23;
    private const int ManifestTries = 3;

    private readonly Dictionary<string, string> _assetBundleURLs = [];
    private readonly Dictionary<string, Bundle> _loadedAssetBundles = [];
    private readonly OrderedDictionary<string, Bundle> _unloadedAssetBundles = [];
    private readonly List<AssetBundleOperation> _inProgressOperations = [];
    private readonly Dictionary<string, string[]> _dependencies = [];
    private readonly HashSet<string> _noDependencySet = [];
    private readonly Dictionary<string, int> _referencedCounts = [];
    private readonly Dictionary<string, float> _allProgress = [];
    private BundleManifest? _manifest;
    private int _fullVersionCode;
    private string _streamingAssetsURL = "";
    private string _streamingAssetsPath = "";
    private string _streamingAssetsRelPath = "";

    public override void Created()
    {
        _streamingAssetsRelPath = $"{Config.AssetBundlePath}/{Utils.GetPlatformFolder()}";
        _streamingAssetsURL = $"{Utils.GetStreamingAssetsPath()}/{_streamingAssetsRelPath}";
        _streamingAssetsPath = $"{Utils.GetStreamingAssetsURL()}/{_streamingAssetsRelPath}";
        _fullVersionCode = Utils.GetVersionCode(Global.fullVersion) * 100 + GameSettings.Instance.BuildNumber % 100;
    }

    public override void EachFrame()
    {
        foreach (AssetBundleOperation operation in _inProgressOperations)
        {
            operation.progress = GetProgress(operation.assetBundleName);
            if (operation.isDone)
                operation.assetBundle = GetLoaded(operation.assetBundleName);
        }

        _inProgressOperations.RemoveAll(static operation => operation.isDone);
        if (GameClock.Frame % FramesBetweenUnloads == 0 && _unloadedAssetBundles.Count > 0)
        {
            (string name, Bundle bundle) = _unloadedAssetBundles.GetAt(0);
            _unloadedAssetBundles.RemoveAt(0);
            UnloadWithObjects(name, bundle);
        }
    }

    public override void Destroying()
    {
        foreach (Bundle bundle in _loadedAssetBundles.Values.Concat(_unloadedAssetBundles.Values))
            bundle.Unload(withObjects: false);

        // Whoever still waits goes on, without a bundle.
        _inProgressOperations.ForEach(static operation => operation.progress = 1);
        _inProgressOperations.Clear();
        _assetBundleURLs.Clear();
        _loadedAssetBundles.Clear();
        _unloadedAssetBundles.Clear();
        _dependencies.Clear();
        _referencedCounts.Clear();
        _allProgress.Clear();
    }

    internal bool HasManifest => _manifest != null;

    /// <summary>Whether the manifest has arrived and names the bundle.</summary>
    public bool IsListed(string assetBundleName) => _manifest?.Bundles.Contains(assetBundleName) == true;

    /// <summary>Bundles that are loaded before the manifest has arrived get no dependencies.</summary>
    public IEnumerator LoadManifest()
    {
        string name = Utils.GetPlatformFolder();
        for (int tries = 0; tries < ManifestTries && _manifest == null; tries++)
        {
            AssetBundleOperation operation = LoadAsync(name, isManifest: true);
            yield return operation;
            _manifest ??= operation.assetBundle?.Load<BundleManifest>(BundleManifest.AssetName);
            if (GetReferencedCount(name) > 1)
            {
                // Another caller waits for the same bundle, and will unload it.
                ModifyReferencedCount(name, -1);
                continue;
            }

            operation.assetBundle?.Unload(withObjects: false);
            ClearBundle(name);
        }
    }

    /// <summary>
    /// Counts a reference and starts or joins the load. The operation is done in a later frame, even for a loaded bundle.
    /// </summary>
    public AssetBundleOperation LoadAsync(string assetBundleName, bool isManifest)
    {
        LoadInternal(assetBundleName, async: true);
        if (!isManifest)
            LoadDependencies(assetBundleName, async: true);

        var operation = new AssetBundleOperation(assetBundleName);
        _inProgressOperations.Add(operation);
        return operation;
    }

    /// <summary>Counts a reference. What is not in memory is read from the package as it is: neither deciphered nor updated.</summary>
    public Bundle? Load(string assetBundleName, bool isManifest)
    {
        LoadInternal(assetBundleName, async: false);
        if (!isManifest)
            LoadDependencies(assetBundleName, async: false);
        return _loadedAssetBundles.GetValueOrDefault(assetBundleName);
    }

    /// <summary>The bundle, once it and all its dependencies are loaded.</summary>
    public Bundle? GetLoaded(string assetBundleName)
    {
        foreach (string dependency in DependenciesOf(assetBundleName))
        {
            if (!_loadedAssetBundles.ContainsKey(dependency))
                return null;
        }

        return _loadedAssetBundles.GetValueOrDefault(assetBundleName);
    }

    /// <summary>The mean of the bundle and its dependencies; exactly 1 when all have ended, well or not.</summary>
    public float GetProgress(string assetBundleName)
    {
        if (GetLoaded(assetBundleName) != null)
            return 1;

        string[] dependencies = DependenciesOf(assetBundleName);
        float sum = _allProgress.GetValueOrDefault(assetBundleName);
        foreach (string dependency in dependencies)
            sum += _allProgress.GetValueOrDefault(dependency);
        return sum / (dependencies.Length + 1);
    }

    public void Unload(string assetBundleName)
    {
        if (Log.enabled)
            Log.Message("准备卸载：" + assetBundleName);
        UnloadInternal(assetBundleName);
        UnloadDependencies(assetBundleName);
    }

    /// <summary>Unloads at once every released bundle that waits its turn.</summary>
    public void UnloadUnused()
    {
        foreach ((string name, Bundle bundle) in _unloadedAssetBundles)
        {
            Debug.Log("AssetBundleLoader:Unloading:" + name);
            bundle.Unload(withObjects: true);
        }

        _unloadedAssetBundles.Clear();
    }

    /// <summary>Forgets the bundle without unloading it.</summary>
    public void ClearBundle(string bundleName)
    {
        _loadedAssetBundles.Remove(bundleName);
        _referencedCounts.Remove(bundleName);
        _unloadedAssetBundles.Remove(bundleName);
    }

    public int GetReferencedCount(string assetBundleName) => _referencedCounts.GetValueOrDefault(assetBundleName);

    /// <summary>Always false: there is no download cache for bundles.</summary>
    public bool IsCached(string assetBundleName) => false;

    public void SetURL(string assetBundleName, string url) => _assetBundleURLs[assetBundleName] = url;

    public string GetAssetBundleURL(string assetBundleName) =>
        _assetBundleURLs.GetValueOrDefault(assetBundleName) ?? (_assetBundleURLs[assetBundleName] = GetStreamAssetsURL(assetBundleName));

    /// <summary>The bundle's version path.</summary>
    public string GetStreamAssetsURL(string assetBundleName) =>
        VersionSystemConst.ComposeStreamingAssetsFolderPath($"{_streamingAssetsRelPath}/{assetBundleName}");

    public string GetStreamAssetsLocalPath(string assetBundleName) => $"{_streamingAssetsPath}/{assetBundleName}";

    public int GetVersionCode(string url) => url.StartsWith(_streamingAssetsURL, StringComparison.Ordinal) ? _fullVersionCode : 0;

    private static void UnloadWithObjects(string name, Bundle bundle)
    {
        bundle.Unload(withObjects: true);
        if (Log.enabled)
            Log.Message("卸载成功：" + name);
    }

    private string[] DependenciesOf(string name) => _dependencies.GetValueOrDefault(name) ?? [];

    private int ModifyReferencedCount(string name, int delta) => _referencedCounts[name] = Math.Max(0, GetReferencedCount(name) + delta);

    private void EnsureLoadPgs(string name) => _allProgress.TryAdd(name, 0);

    private void SetProgress(string name, float value) => _allProgress[name] = Math.Clamp(value, 0, 1);

    private void LoadInternal(string name, bool async)
    {
        ModifyReferencedCount(name, 1);
        if (_loadedAssetBundles.ContainsKey(name))
            return;

        if (_unloadedAssetBundles.Remove(name, out Bundle? released))
            Keep(name, released);
        else if (!App.IsSafeRelativePath(name.Replace('\\', '/')))
            Refuse(name);
        else if (!async)
            LoadFromPackage(name);
        else if (_allProgress.GetValueOrDefault(name, 1) == 1)
            StartInBackground(name);
    }

    /// <summary>The manifest's list holds the indirect dependencies too.</summary>
    private void LoadDependencies(string name, bool async)
    {
        if (_manifest != null && !_noDependencySet.Contains(name) && !_dependencies.ContainsKey(name))
        {
            if (_manifest.AllDependencies(name) is { Length: > 0 } all)
                _dependencies[name] = all;
            else
                _noDependencySet.Add(name);
        }

        foreach (string dependency in DependenciesOf(name))
            LoadInternal(dependency, async);
    }

    private void StartInBackground(string name)
    {
        EnsureLoadPgs(name);
        RunRoutine(StartLoad(name, GetAssetBundleURL(name)));
    }

    private void LoadFromPackage(string name)
    {
        float began = GameClock.RealNow;
        string path = GetStreamAssetsLocalPath(name);
        if (Bundle.FromFile(path, Origin.Publisher) is not { } bundle)
        {
            Debug.Log("[AssetBundle]Load error:" + name);
            return;
        }

        Keep(name, bundle);
        float took = GameClock.RealNow - began;
        Debug.LogWithTag(DebugTag, $"<color=#03FF00>Load(sync) AssetBundle success. name:{name}</color>, path:{path}; LoadTime:{took:F4}");
    }

    /// <summary>Names come from tables, manifests and servers, and must not make the client read other files than its bundles.</summary>
    private void Refuse(string name)
    {
        Debug.LogError($"\"{name}\" is no name of a bundle.");
        SetProgress(name, 1);
    }

    private void Keep(string name, Bundle bundle)
    {
        _loadedAssetBundles[name] = bundle;
        SetProgress(name, 1);
    }

    private void UnloadDependencies(string name)
    {
        foreach (string dependency in DependenciesOf(name))
            UnloadInternal(dependency);
    }

    private void UnloadInternal(string name)
    {
        int count = ModifyReferencedCount(name, -1);
        if (Log.enabled)
            Log.Message($"UnloadInternal:{name} 引用数量：{count}");
        if (count > 0 || !_loadedAssetBundles.Remove(name, out Bundle? bundle))
            return;

        if (_dependencies.ContainsKey(name))
        {
            UnloadWithObjects(name, bundle);
            return;
        }

        _unloadedAssetBundles[name] = bundle;
        if (Log.enabled)
            Log.Message("引用数量小于等于0延迟卸载Internal：" + name);
    }
}
