using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;

/// <summary>
/// Downloads pictures, texts and data with a time-out, and names the files of the download cache. A failure reaches the caller as
/// null or the empty text; its reason is logged.
/// </summary>
[BuiltInOnly]
public class DownloadHelper : Component
{
    internal const string CacheFolderName = "wcache";

    private static DownloadHelper? _instance;
    private static string? _localCachePath;

    static DownloadHelper() => GameLoop.Resetting += () => _localCachePath = null;

    public static DownloadHelper Instance =>
        _instance = _instance.OrNull() ?? SceneObject.CreateKept<DownloadHelper>(nameof(DownloadHelper));

    private static string LocalCachePath => _localCachePath ??= MakeCacheFolder();

    /// <summary>Ends every download without its callback.</summary>
    public static void Clear()
    {
        Destroy(_instance?.Owner);
        _instance = null;
    }

    public static string MD5String(string s) => Utils.StringToMD5(s).ToUpperInvariant();

    public static string ConvertUrlToLocalPath(string url) => $"{LocalCachePath}/{MD5String(url)}";

    /// <summary>The cached file of that URL, or "" without one.</summary>
    public static string GetLocalCachePath(string url) => ConvertUrlToLocalPath(url) is var path && File.Exists(path) ? path : "";

    public bool IsHasCacheUrl(string url) => GetLocalCachePath(url) != "";

    /// <summary>A picture from the cache, else from the web. Only what decodes is cached, and a damaged copy is fetched anew.</summary>
    public void DownloadTexture(string url, Action<Texture?>? onFinish, float timeout) => RunRoutine(LoadTexture(url, onFinish, timeout));

    public void DownloadText(string url, Action<string>? onFinish, float timeout) =>
        RunRoutine(DownloadByUrl(url, loader => onFinish?.Invoke(loader?.Text ?? ""), timeout));

    public void DownloadData(string url, Action<byte[]?>? onFinish, float timeout) => RunRoutine(DownloadDataIEnum(url, onFinish, timeout));

    public IEnumerator DownloadDataIEnum(string url, Action<byte[]?>? onFinish, float timeout) =>
        DownloadByUrl(url, loader => onFinish?.Invoke(loader?.Bytes), timeout);

    public IEnumerator DownloadByUrl(string url, Action<WebLoader?>? onFinish, float timeout)
    {
        yield return new MyWeb(url, timeout, isNoCache: true).WaitForFinish((web, _) => onFinish?.Invoke(web.CurWeb));
    }

    public void DownloadByUrl(string url, WebFinishCallback? onFinish, float timeout, bool isNoCache) =>
        RunRoutine(new MyWeb(url, timeout, isNoCache).WaitForFinish(onFinish));

    /// <summary>Scripts put files of their own there, and count on the folder.</summary>
    private static string MakeCacheFolder()
    {
        string folder = $"{App.PersistentPath}/{CacheFolderName}";
        FileEx.EnsureDirectoryExist(folder);
        return folder;
    }

    private static IEnumerator LoadTexture(string url, Action<Texture?>? onFinish, float timeout)
    {
        I18NHttpCache cache = I18NHttpCache.Instance;
        if (cache.Retrieve(url) is { } cached)
        {
            BackgroundWork<Texture> reading = Decode(new WebLoader(cached).Bytes);
            yield return reading;
            if (reading.Result != null)
            {
                onFinish?.Invoke(reading.Result);
                yield break;
            }
            cache.Forget(url);
        }

        // Such addresses come from servers and other players, who must not make the client show local files.
        byte[]? file = null;
        var loader = new WebLoader(url, MyWeb.NoCacheHeaders, webOnly: true, WebPictures.MostBytes);
        yield return new MyWeb(loader, timeout).WaitForFinish((web, _) => file = web.CurWeb?.Bytes);
        if (file is null)
        {
            onFinish?.Invoke(null);
            yield break;
        }

        BackgroundWork<Texture> decoding = Decode(file);
        yield return decoding;
        if (decoding.Result != null)
            cache.SaveToCache(url, file);
        else
            Debug.LogError($"Download error, url = {url}, error = not a picture");
        onFinish?.Invoke(decoding.Result);
    }

    private static BackgroundWork<Texture> Decode(byte[] file) => new(() => WebPictures.Decode(file));
}
