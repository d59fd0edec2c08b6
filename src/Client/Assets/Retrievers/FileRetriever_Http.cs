using System.Collections;
using Engine.Platform;
using glib;

/// <summary>Downloads a file, or reads a local one in the background, with retries and progress reports.</summary>
public class FileRetriever_Http(int retryTimes) : IFileRetriever
{
    /// <summary>Seconds without progress after which an attempt is given up.</summary>
    public const float LOAD_INTERRUPT_TIME = 20;

    private RetryingDownload? _download;

    /// <summary>Attempts after the first.</summary>
    public int RetryTimes { get; set; } = Math.Max(0, retryTimes);

    /// <summary>A longer file is an error.</summary>
    public int MostBytes { get; init; } = HttpRequest.UsualMostBytes;

    /// <summary>For the whole of an attempt; 0 is no limit.</summary>
    public float TimeoutSeconds { get; init; }

    /// <summary>Hears the progress of the running attempt, from 0 to 1, ten times a second.</summary>
    public Action<float>? OnProgress { get; set; }

    public virtual IEnumerator RetriveResourceByPath(string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete)
    {
        _download = new RetryingDownload("fr:", Start, Describe) { OnProgress = progress => OnProgress?.Invoke(progress) };
        return _download.Run(resourcePath, readWriteCache, RetryTimes, onComplete);
    }

    public virtual void Dispose()
    {
        _download?.Dispose();
        _download = null;
        OnProgress = null;
    }

    private HttpRequest Start(string url)
    {
        Log.Debug("fr:req:" + url);
        HttpRequest request = HttpRequest.Get(url);
        request.MostBytes = MostBytes;
        request.TimeoutSeconds = TimeoutSeconds;
        return request.Send();
    }

    internal static string? Describe(HttpRequest failed) =>
        failed.IsHttpError ? $"unknown error:{failed.Status},{failed.Text}" : failed.Error;
}
