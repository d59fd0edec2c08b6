using System.Collections;
using Engine.Scene;

/// <summary>Keeps one <see cref="StandaloneAssetBundleLoader"/> for each name, as it was spelled, with a count of its users.</summary>
public sealed class StandaloneAssetsBundleManager
{
    private readonly Dictionary<string, StandaloneAssetBundleLoader> _dicAssetRequests = [];
    private readonly Dictionary<string, int> _dicAssetRefCount = [];

    /// <summary>Counts a reference and loads or joins the bundle. One that fails is forgotten, so that the next load tries again.</summary>
    public IEnumerator LoadBundle(string assetBundleName)
    {
        _dicAssetRefCount[assetBundleName] = _dicAssetRefCount.GetValueOrDefault(assetBundleName) + 1;
        if (_dicAssetRequests.TryGetValue(assetBundleName, out StandaloneAssetBundleLoader? loader))
        {
            yield return loader.WaitForLoadComplete();
            yield break;
        }

        loader = new StandaloneAssetBundleLoader(assetBundleName);
        _dicAssetRequests[assetBundleName] = loader;
        try
        {
            yield return loader.Load();
        }
        finally
        {
            if (loader.LoadedAssetBundle == null && _dicAssetRequests.GetValueOrDefault(assetBundleName) == loader)
                _dicAssetRequests.Remove(assetBundleName);
        }
    }

    /// <summary>Calls back with the template itself, or with null.</summary>
    public IEnumerator LoadObjFromBundle(
        string assetBundleName, string templateName, Action<SceneObject?, object?>? onLoadComplete, object? param)
    {
        yield return LoadBundle(assetBundleName);
        if (_dicAssetRequests.TryGetValue(assetBundleName, out StandaloneAssetBundleLoader? loader))
            yield return loader.LoadSceneObject(templateName, onLoadComplete, param);
        else
            onLoadComplete?.Invoke(null, param);
    }

    public void LoopAllBundleDo(Action<StandaloneAssetBundleLoader> action) => _dicAssetRequests.Values.ToList().ForEach(action);

    /// <summary>Releases one reference; answers whether it was the last and the bundle is gone.</summary>
    public bool ReturnBack(string assetBundleName, bool unloadOnNoRef)
    {
        if (!_dicAssetRefCount.TryGetValue(assetBundleName, out int count))
            return false;

        _dicAssetRefCount[assetBundleName] = Math.Max(0, count - 1);
        if (!unloadOnNoRef || count > 1)
            return false;

        // A bundle that failed to load has no loader any more, but its users hold references all the same.
        DestroyBundleForce(assetBundleName);
        return true;
    }

    public bool DestroyBundleForce(string assetBundleName)
    {
        _dicAssetRefCount.Remove(assetBundleName);
        _dicAssetRequests.Remove(assetBundleName, out StandaloneAssetBundleLoader? loader);
        loader?.Destroy();
        return loader is not null;
    }

    public void DestroyAll()
    {
        LoopAllBundleDo(loader => loader.Destroy());
        _dicAssetRequests.Clear();
        _dicAssetRefCount.Clear();
    }
}
