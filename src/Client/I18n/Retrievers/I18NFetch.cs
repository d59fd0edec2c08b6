using System.Collections;

/// <summary>The fetch of one file through the download cache, which gets a second try when what came cannot be used.</summary>
internal sealed class I18NFetch(II18NResourceRetriever retriever, string path)
{
    private bool _wasRejected;

    /// <summary>Null when the last run failed.</summary>
    public byte[]? Bytes { get; private set; }

    public IEnumerator Run() => retriever.RetriveResourceByPath(path, true, (_, _, bytes) => Bytes = bytes);

    /// <summary>Takes the damaged file out of the cache, and answers whether to run once more.</summary>
    public bool RejectAndRetry()
    {
        bool retries = I18NHttpCache.Instance.Forget(path) && !_wasRejected;
        _wasRejected = true;
        return retries;
    }
}
