using System.Collections;
using System.Text;
using Engine;
using Engine.Assets;
using Engine.Scene;
using glib;

/// <summary>Loads one enciphered bundle straight from the package: without dependencies, updates, retries or a delayed unload.</summary>
public sealed class StandaloneAssetBundleLoader(string bundlePath)
{
    private readonly string _bundlePath = bundlePath.ToLowerInvariant();
    private BundleOperation? _request;
    private bool _loadComplete;
    private bool _isDestroyed;

    public Bundle? LoadedAssetBundle { get; private set; }

    /// <summary>Completes in any case: also without a bundle, and when it is stopped half way.</summary>
    public IEnumerator Load()
    {
        var plainPath = new StringBuilder();
        try
        {
            yield return AssetBundleHelper.ProcessAbToPath(_bundlePath, ComposePackageBundlePath(_bundlePath), plainPath);
            if (plainPath.Length == 0)
            {
                Debug.LogError($"{nameof(StandaloneAssetBundleLoader)}: Load Failed! {bundlePath}");
            }
            else if (!_isDestroyed)
            {
                _request = Bundle.FromFileAsync(plainPath.ToString(), Origin.Publisher, _bundlePath);
                yield return _request;
                LoadedAssetBundle = _request?.Bundle;
                _request = null;
            }
        }
        finally
        {
            _request?.Abandon();
            _request = null;
            _loadComplete = true;
            AssetBundleHelper.DeleteTempFile(plainPath.ToString());
        }
    }

    public IEnumerator WaitForLoadComplete()
    {
        while (!_loadComplete && !_isDestroyed)
            yield return null;
    }

    /// <summary>Calls back in any case; with null when the bundle or the asset is missing.</summary>
    public IEnumerator LoadAsset<T>(string assetName, Action<T?, object?>? onLoadComplete, object? param) where T : EngineObject
    {
        AssetOperation? load = LoadedAssetBundle?.LoadAsync<T>(assetName);
        yield return load;
        onLoadComplete?.Invoke(load?.Asset as T, param);
    }

    /// <summary>The callback gets the template itself, not a copy.</summary>
    public IEnumerator LoadSceneObject(string assetName, Action<SceneObject?, object?>? onLoadComplete, object? param) =>
        LoadAsset(assetName, onLoadComplete, param);

    /// <summary>Unloads the bundle with every asset loaded from it.</summary>
    public void Destroy()
    {
        _isDestroyed = true;
        _request?.Abandon();
        LoadedAssetBundle?.Unload(withObjects: true);
        LoadedAssetBundle = null;
        _request = null;
    }

    private static string ComposePackageBundlePath(string bundlePath) => GRawVersionBundleLoader.ComposePackageBundlePath(bundlePath);
}
