using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Scene;

/// <summary>Remembers which bundles its owner has loaded, and how often, so that all can be released at once.</summary>
public sealed class AssetsBundleRequestHolder
{
    private readonly Dictionary<string, AssetBundleOperation> _dicAssetRequests = [];
    private readonly Dictionary<string, int> _dicAssetRefCount = [];

    /// <summary>Copies a template of the operation's bundle and calls back with the copy; without such a template, not at all.</summary>
    public static IEnumerator LoadObjFromBundle(
        string assetBundleName, string templateName, Action<SceneObject, object?>? onLoadComplete, object? param,
        AssetBundleOperation assetBundleOperation)
    {
        AssetOperation? load = assetBundleOperation.assetBundle?.LoadAsync<SceneObject>(templateName);
        yield return load;
        SceneObject? template = AssetBundleManager.SimulateLoadAsset(load?.Asset as SceneObject, assetBundleName, templateName);
        if (template == null)
            yield break;

        SceneObject instance = EngineObject.Copy(template);
        onLoadComplete?.Invoke(instance, param);
    }

    /// <param name="onLoadComplete">Is never called.</param>
    public IEnumerator LoadBundle(string assetBundleName, Action<SceneObject, object?>? onLoadComplete = null)
    {
        yield return Hold(assetBundleName);
    }

    public IEnumerator LoadBundleAndObject(
        string assetBundleName, string templateName, Action<SceneObject, object?>? onLoadComplete, object? param)
    {
        AssetBundleOperation operation = Hold(assetBundleName);
        yield return operation;
        if (operation.assetBundle != null)
            yield return LoadObjFromBundle(assetBundleName, templateName, onLoadComplete, param, operation);
    }

    public void LoopItemDo(Action<AssetBundleOperation> action) => _dicAssetRequests.Values.ToList().ForEach(action);

    /// <summary>Releases one of this holder's references, if it has any. Answers whether it has none afterwards.</summary>
    public bool ReturnBack(string assetBundleName)
    {
        if (_dicAssetRefCount.GetValueOrDefault(assetBundleName) < 1)
            return true;

        AssetBundleManager.Unload(assetBundleName);
        return --_dicAssetRefCount[assetBundleName] < 1;
    }

    public void DestroyAll()
    {
        foreach ((string name, int count) in _dicAssetRefCount)
        {
            for (int i = 0; i < count; i++)
                AssetBundleManager.Unload(name);
        }

        _dicAssetRequests.Clear();
        _dicAssetRefCount.Clear();
    }

    private AssetBundleOperation Hold(string assetBundleName)
    {
        _dicAssetRefCount[assetBundleName] = _dicAssetRefCount.GetValueOrDefault(assetBundleName) + 1;
        return _dicAssetRequests[assetBundleName] = AssetBundleManager.Load(assetBundleName);
    }
}
