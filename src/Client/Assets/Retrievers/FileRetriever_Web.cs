using System.Collections;
using Engine.Assets;
using Engine.Platform;
using glib;

/// <summary>Downloads a file with retries. A local or cached one is there in the routine's first step.</summary>
public class FileRetriever_Web(int retryTimes) : IFileRetriever
{
    private RetryingDownload? _download;

    /// <summary>Attempts after the first.</summary>
    public int RetryTimes { get; set; } = Math.Max(0, retryTimes);

    public virtual IEnumerator RetriveResourceByPath(string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete)
    {
        _download = new RetryingDownload("frw:", Start, failed => failed.Error);
        return _download.Run(resourcePath, readWriteCache, Math.Max(0, RetryTimes), onComplete);
    }

    public virtual void Dispose()
    {
        _download?.Dispose();
        _download = null;
    }

    private static HttpRequest Start(string url)
    {
        Log.Debug("frw:start:" + url);
        return new WebLoader(url).Request;
    }
}
