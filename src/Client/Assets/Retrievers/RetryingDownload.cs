using System.Collections;
using Engine.Platform;
using glib;

/// <summary>One retrieval by URL, as all web retrievers do it: cache, placeholders, attempts, and an end to those that stall.</summary>
/// <param name="tag">Begins each of its log lines.</param>
/// <param name="start">Starts one attempt.</param>
/// <param name="describe">The error text of a failed attempt.</param>
internal sealed class RetryingDownload(string tag, Func<string, HttpRequest> start, Func<HttpRequest, string?> describe) : IDisposable
{
    private HttpRequest? _request;
    private bool _isDisposed;

    public Action<float>? OnProgress { get; init; }

    public IEnumerator Run(string resourcePath, bool useCache, int retries, Action<bool, string?, byte[]?>? onComplete)
    {
        string? cached = useCache ? I18NHttpCache.Instance.Retrieve(resourcePath) : null;
        if (cached != null)
            Log.Debug($"{tag}Redirect {resourcePath} -> {cached}");

        // A local path has been checked as it stands, and an empty placeholder between two dots would lead out of its folder.
        bool isLocal = Path.IsPathRooted(Address.LocalPath(resourcePath));
        string url = cached ?? (isLocal ? resourcePath : I18NUrlProcessor.ReplaceWildcard(resourcePath));

        string summary = retries < 0 ? "total download times insufficient" : "";
        for (int attempt = 0; attempt <= retries && !_isDisposed; attempt++)
        {
            using HttpRequest request = start(url);
            _request = request;
            var watch = new StallWatch(FileRetriever_Http.LOAD_INTERRUPT_TIME, OnProgress);
            while (!request.IsDone && !watch.HasStalled(request.Progress))
                yield return null;

            if (request is { IsDone: true, Error: null })
            {
                if (useCache && cached is null)
                    I18NHttpCache.Instance.SaveToCache(url, request.Bytes);
                onComplete?.Invoke(true, null, request.Bytes);
                yield break;
            }

            string? error = request.IsDone ? describe(request) : "Download Interrupted";
            summary += error + ";";
            if (!_isDisposed)
                Debug.LogError($"{tag}{url} Request Error: {error}");
        }

        onComplete?.Invoke(false, summary, null);
    }

    /// <summary>Aborts the attempt in flight and allows no further one.</summary>
    public void Dispose()
    {
        _isDisposed = true;
        _request?.Dispose();
    }
}
