using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Platform;

/// <summary>Downloads a bundle and opens it in memory, for builds without a disk.</summary>
public sealed class WebGLEngineWebRequestABLoader : ABLoaderInterface
{
    private const float DownloadShare = 0.99f;

    private readonly string _assetBundleName;
    private readonly string _url;
    private bool _bundleCreateComplete;

    /// <param name="versionCode">Is ignored.</param>
    public WebGLEngineWebRequestABLoader(string assetBundleName, string url, uint versionCode) =>
        (_assetBundleName, _url) = (assetBundleName, url);

    public HttpRequest? webRequest { get; private set; }

    public bool isWebDone => webRequest is { IsDone: true };

    public bool isAbDone => _bundleCreateComplete;

    /// <summary>Asking is what opens the bundle, once the download has ended.</summary>
    public bool isDone
    {
        get
        {
            if (isWebDone && !_bundleCreateComplete)
            {
                assetBundle = error is null ? Open(webRequest!.Bytes) : null;
                _bundleCreateComplete = true;
            }

            return _bundleCreateComplete;
        }
    }

    public float progress => _bundleCreateComplete ? 1 : DownloadShare * webRequest?.Progress ?? 0;

    public Bundle? assetBundle { get; private set; }

    public string? error => webRequest?.Error;

    public IEnumerator Start()
    {
        webRequest = HttpRequest.Get(_url);
        webRequest.Send();
        yield break;
    }

    public void UnloadAssetBundleOnTimeout() => assetBundle?.Unload(withObjects: true);

    public void DoOnAbLoaded()
    {
    }

    public void Dispose()
    {
        webRequest?.Dispose();
        webRequest = null;
        assetBundle = null;
    }

    private Bundle? Open(byte[] content)
    {
        int length = content.Length;
        if (AssetBundleHelper.IsAbMoved(content))
            QenCLoader.LineUpIxTextureInSc(content, QenCLoaderHelper.GetCLoaderOrder(Path.GetFileName(_assetBundleName)), out length);
        return length > 0 ? Bundle.FromBytes(content[..length], Trust.OfAnswerFrom(_url), _url) : null;
    }
}
