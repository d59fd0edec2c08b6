using System.Collections;
using Engine.Assets;

/// <summary>A bundle of the engine. A key is a name of the meta file or of an asset. Its objects live until it is disposed.</summary>
public sealed class I18NResourceBundleAssetBundle : I18NResourceBundleBase
{
    private readonly Dictionary<string, I18NResInAssetBundle> _dicResCache = [];
    private BundleOperation? _assetBundleCreateRequest;

    private Bundle? Loaded => _assetBundleCreateRequest?.Bundle;

    public override void Dispose()
    {
        _dicResCache.Clear();
        _assetBundleCreateRequest?.Abandon();
        _assetBundleCreateRequest = null;
    }

    public override IEnumerator UnpackResourceBundle(byte[] resourceBytes, Action<bool, string?, object?>? onComplete)
    {
        // The engine keeps all bundles but those with music in memory anyway, so a detour over the disk would save next to nothing.
        _assetBundleCreateRequest = Bundle.FromBytesAsync(resourceBytes, Origin, "A localisation bundle");
        yield return _assetBundleCreateRequest;
        if (Loaded != null)
            onComplete?.Invoke(true, null, this);
        else
            onComplete?.Invoke(false, "_assetBundleCreateRequest.assetBundle = null", null);
    }

    public override void GetResourceBytesByPath(string path, Action<bool, string?, object?>? onComplete)
    {
        if (Loaded?.Load<TextFile>(path) is { } file)
            onComplete?.Invoke(true, null, file.Bytes);
        else
            onComplete?.Invoke(false, NotSupported, null);
    }

    public override bool ContainsResource(string path) => Loaded != null && Loaded.Contains(AssetNameOf(path));

    public override bool TQuery<T>(out T? result, string key)
        where T : class
    {
        string name = AssetNameOf(key);
        if (!_dicResCache.TryGetValue(name, out I18NResInAssetBundle? res) && Loaded?.Load(name, typeof(T)) is { } asset)
        {
            res = new I18NResInAssetBundle { Name = name, ResBundle = this, CachedObject = asset };
            _dicResCache[name] = res;
        }
        return HandOut(res, out result);
    }

    public override void DestroyRes(II18NRes cachedObject) => _dicResCache.Remove(cachedObject.Name ?? "");

    private string AssetNameOf(string key) => GetMetaConf(key)?.Path ?? key;
}
