using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Time;

/// <summary>
/// The load of one asset by its path, shared by all its users under a count; or of a batch from one bundle, owned by its creator.
/// It moves on only while a routine waits for it. Afterwards <see cref="ErrorWhenLoadFromWeb"/> tells whether it has failed.
/// </summary>
public sealed class GameAssetRequest : IEnumerator
{
    private const float SlowSeconds = 10;
    private const float TimeoutSeconds = 60;
    private const float NotReleased = -1;

    private readonly string _assetBundleName;
    private readonly bool _batchMode;
    private AssetTypeNameItem[] _items;
    private AssetBundleOperation? _bundleLoad;
    private Stage _stage;
    private float _createTime = GameClock.RealNow;
    private float _lastLookTime = GameClock.RealNow;
    private bool _errorPrinted;

    /// <summary>Takes a reference of the bundle and starts to load it.</summary>
    public GameAssetRequest(string path, Type type)
    {
        ParsePath(path, out string assetName, out _assetBundleName);
        this.path = path;
        _items = [new(type, assetName)];
        _bundleLoad = AssetBundleManager.Load(_assetBundleName);
    }

    /// <summary>A batch of assets of one type, whatever <paramref name="batchMode"/> says.</summary>
    public GameAssetRequest(bool batchMode, Type assetType, string bundlePath, params string[] items)
        : this(bundlePath, Array.ConvertAll(items, name => new AssetTypeNameItem(assetType, name)))
    {
    }

    /// <summary>A batch whose <paramref name="items"/> are a type and a name by turns.</summary>
    public GameAssetRequest(bool batchMode, string bundlePath, params object[] items)
        : this(bundlePath, Pair(items))
    {
    }

    [EditorOnlyMethod]
    private GameAssetRequest(string bundlePath, AssetTypeNameItem[] items)
    {
        path = bundlePath;
        _assetBundleName = bundlePath.ToLowerInvariant();
        _items = items;
        _batchMode = true;
        _bundleLoad = items.Length > 0 ? AssetBundleManager.Load(_assetBundleName) : null;
        _stage = items.Length > 0 ? Stage.LoadingBundle : Stage.Finished;
    }

    private enum Stage
    {
        LoadingBundle,
        LoadingAssets,
        Finished,
        Destroyed,
    }

    public static string Directory => "assets/";

    public string path { get; }

    /// <summary>Null before the end, after a failure, for a name that the bundle lacks, and for a batch.</summary>
    public EngineObject? asset => _batchMode || _items.Length == 0 ? null : _items[0]._asset;

    public int ReferencedCount { get; private set; } = 1;

    /// <summary>The game time at which the last user let go; -1 while it has one.</summary>
    public float unloadTime { get; private set; } = NotReleased;

    public string? ErrorWhenLoadFromWeb { get; private set; }

    public bool isDone => _batchMode ? _stage == Stage.Finished || (_stage == Stage.LoadingAssets && !IsBusy) : asset != null;

    public object? Current => null;

    internal bool IsReleased => unloadTime >= 0;

    /// <summary>Whether the bundle is being read from, so that it cannot be given back yet.</summary>
    internal bool IsBusy => Array.Exists(_items, static item => item._request is { IsDone: false });

    /// <summary>The first two segments in lower case name the bundle, the last one the asset. Always true.</summary>
    public static bool ParsePath(string? path, out string assetName, out string assetBundleName)
    {
        string[] segments = (path ?? "").Split('/');
        assetName = segments[^1];
        assetBundleName = string.Join('/', segments.Take(2)).ToLowerInvariant();
        return true;
    }

    public EngineObject? getBatchAssetByName(string targetName) =>
        _batchMode ? Array.Find(_items, item => item.assetName == targetName)._asset : null;

    /// <summary>Adds a user and starts the time-out anew. A bundle that has failed is tried again.</summary>
    public void Reload()
    {
        ErrorWhenLoadFromWeb = null;
        _createTime = GameClock.RealNow;
        _errorPrinted = false;
        unloadTime = NotReleased;
        ReferencedCount++;
        if (HasBundleFailed())
        {
            _bundleLoad = AssetBundleManager.Load(_assetBundleName);
            AssetBundleManager.Unload(_assetBundleName);
        }
    }

    /// <summary>One user lets go. The request itself goes later, in a sweep of <see cref="GameAssets"/>.</summary>
    public void Unload()
    {
        if (ReferencedCount > 0 && --ReferencedCount == 0)
            unloadTime = GameClock.Now;
    }

    /// <summary>Drops the asset and gives the bundle back, which a batch never does. False while an asset is being read.</summary>
    public bool Destroy()
    {
        if (_stage == Stage.Destroyed)
            return !_batchMode;
        if (!_batchMode && IsBusy)
            return false;

        _stage = Stage.Destroyed;
        _items = [];
        _bundleLoad = null;
        if (!_batchMode)
            AssetBundleManager.Unload(_assetBundleName);
        return true;
    }

    /// <summary>Moves the load on; answers whether the caller must keep waiting.</summary>
    public bool MoveNext()
    {
        if (IsReleased)
        {
            Debug.LogError("The request has been unload.");
            return false;
        }

        if (_stage == Stage.LoadingBundle && AssetBundleManager.GetLoaded(_assetBundleName) is { } bundle)
            StartAssets(bundle);
        else if (_stage == Stage.LoadingAssets && !IsBusy)
            TakeAssets();
        else if (HasBundleFailed())
            ErrorWhenLoadFromWeb = _bundleLoad!.error ?? "AssetBundle is null";

        return _stage < Stage.Finished && ErrorWhenLoadFromWeb is null && !HasTimedOut();
    }

    public void Reset()
    {
    }

    private static AssetTypeNameItem[] Pair(object[] items) =>
        [.. items.Chunk(2).Where(pair => pair.Length == 2).Select(pair => new AssetTypeNameItem((Type)pair[0], (string)pair[1]))];

    /// <summary>The cause has been logged where it arose.</summary>
    private bool HasBundleFailed() => _stage == Stage.LoadingBundle && _bundleLoad is { isDone: true, assetBundle: null };

    private void StartAssets(Bundle bundle)
    {
        foreach (ref AssetTypeNameItem item in _items.AsSpan())
            item._request = string.IsNullOrEmpty(item.assetName) ? null : bundle.LoadAsync(item.assetName, item.assetType);
        _stage = Stage.LoadingAssets;
        _bundleLoad = null;
    }

    private void TakeAssets()
    {
        foreach (ref AssetTypeNameItem item in _items.AsSpan())
        {
            if (item._request is { Asset: null })
                Debug.LogWarning($"The bundle {_assetBundleName} gives no {item.assetType.Name} \"{item.assetName}\".");
            (item._asset, item._request) = (item._request?.Asset, null);
        }
        _stage = Stage.Finished;
    }

    private bool HasTimedOut()
    {
        // So long a gap between two frames is a machine that has slept, which says nothing about the load.
        if (GameClock.RealNow - _lastLookTime > SlowSeconds)
            _createTime = GameClock.RealNow;
        _lastLookTime = GameClock.RealNow;

        float waited = GameClock.RealNow - _createTime;
        if (waited > SlowSeconds && !_errorPrinted)
        {
            _errorPrinted = true;
            Debug.LogError("[GameAssetRequest] Load AssetBundle Beyond MaxTime:" + path);
        }

        if (waited <= TimeoutSeconds)
            return false;

        ErrorWhenLoadFromWeb = "Load Timeout";
        Debug.LogError("[GameAssetRequest] Load AssetBundle Timeout:" + path);
        return true;
    }

    /// <summary>One asset of a request.</summary>
    public struct AssetTypeNameItem(Type assetType, string assetName)
    {
        public Type assetType = assetType;
        public string assetName = assetName;
        public EngineObject? _asset;
        public AssetOperation? _request;

        [ForScripts]
        public readonly void Destroy()
        {
        }
    }
}
