using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Platform;

/// <summary>Downloads a bundle and loads it by way of a temporary file.</summary>
public sealed class EngineWebRequestABLoader(string url, uint versionCode) : ABLoaderInterface
{
    public string unpackFilePath = "";
    public bool unpacked;
    public BundleOperation? abRequest;

    private bool _hasUnpacked;

    /// <summary>It is not sent.</summary>
    [ForScripts]
    public uint VersionCode => versionCode;

    public HttpRequest? webRequest { get; private set; }

    public bool isWebDone => webRequest is { IsDone: true };

    public bool isAbDone => abRequest is { IsDone: true };

    /// <summary>Asking is what starts the opening, once the download has ended.</summary>
    public bool isDone
    {
        get
        {
            if (isWebDone && !_hasUnpacked)
                Unpack(webRequest!);
            return _hasUnpacked && (abRequest is null || isAbDone);
        }
    }

    public float progress => webRequest?.Progress ?? 0;

    public Bundle? assetBundle => abRequest?.Bundle;

    public string? error => webRequest?.Error;

    public IEnumerator Start()
    {
        webRequest = HttpRequest.Get(url);
        webRequest.Send();
        yield break;
    }

    public void UnloadAssetBundleOnTimeout() => abRequest?.Abandon();

    public void DoOnAbLoaded() => AssetBundleHelper.DeleteTempFile(unpackFilePath);

    public void Dispose()
    {
        webRequest?.Dispose();
        webRequest = null;
        abRequest = null;
        AssetBundleHelper.DeleteTempFile(unpackFilePath);
    }

    private void Unpack(HttpRequest download)
    {
        _hasUnpacked = true;
        if (download.Error is not null)
        {
            Debug.LogError($"The bundle {url} could not be downloaded: {download.Error}");
            return;
        }

        unpackFilePath = AssetBundleHelper.ProcessStreamToPath(url, Path.GetFileName(url), download.Bytes);
        unpacked = unpackFilePath != "";
        abRequest = unpacked ? Bundle.FromFileAsync(unpackFilePath, Trust.OfAnswerFrom(url), url) : null;
    }
}
