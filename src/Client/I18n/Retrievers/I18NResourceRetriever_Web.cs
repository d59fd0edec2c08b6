using System.Collections;
using Engine.Assets;
using Engine.Platform;
using glib;

/// <summary>Downloads a file with retries. Its paths come from the server, so it reads no local file but the cache's.</summary>
public class I18NResourceRetriever_Web(int retryTimes) : II18NResourceRetriever
{
    /// <inheritdoc cref="FileRetriever_Http.LOAD_INTERRUPT_TIME"/>
    public const float LOAD_INTERRUPT_TIME = FileRetriever_Http.LOAD_INTERRUPT_TIME;

    /// <summary>Of one pack, as it comes and unpacked.</summary>
    internal const int MostBytes = 256 << 20;

    private const string LogTag = "irrw:";

    private RetryingDownload? _download;

    /// <summary>Attempts after the first.</summary>
    public int RetryTimes { get; set; } = Math.Max(0, retryTimes);

    public virtual IEnumerator RetriveResourceByPath(
        string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete) =>
        Address.LocalPath(I18NUrlProcessor.ReplaceWildcard(resourcePath)) == null
            ? Fetch(resourcePath, readWriteCache, onComplete)
            : Refuse("no web address:" + resourcePath, onComplete);

    public virtual void Dispose()
    {
        _download?.Dispose();
        _download = null;
    }

    private protected static IEnumerator Refuse(string reason, Action<bool, string?, byte[]?>? onComplete)
    {
        Debug.LogError(LogTag, reason);
        onComplete?.Invoke(false, reason, null);
        yield break;
    }

    /// <summary>Reads a file below the folder; a path that leads elsewhere counts as missing.</summary>
    private protected IEnumerator FetchWithin(string folder, string resourcePath, Action<bool, string?, byte[]?>? onComplete) =>
        Disk.Within(folder, I18NUrlProcessor.ReplaceWildcard(resourcePath)) is { } path
            ? Fetch(path, useCache: false, onComplete)
            : Refuse("file not exist:" + resourcePath, onComplete);

    private static HttpRequest Start(string url)
    {
        Log.Debug($"{LogTag}ReqUrl:{url}");
        return new WebLoader(url, mostBytes: MostBytes).Request;
    }

    private IEnumerator Fetch(string url, bool useCache, Action<bool, string?, byte[]?>? onComplete)
    {
        if (RetryTimes < 0)
            return Refuse("total downlaod times insufficient", onComplete);

        _download = new RetryingDownload(LogTag, Start, FileRetriever_Http.Describe);
        return _download.Run(url, useCache, RetryTimes, onComplete);
    }
}
