using Engine.Assets;

/// <summary>The download cache of <see cref="DownloadHelper"/>, as the retrievers use it.</summary>
[BuiltInOnly]
public sealed class I18NHttpCache : Singleton<I18NHttpCache>
{
    /// <summary>The cache needs no preparation.</summary>
    public void Initizlie()
    {
    }

    /// <summary>The "file://" address of the cached copy, or null.</summary>
    public string? Retrieve(string url) => DownloadHelper.GetLocalCachePath(url) is { Length: > 0 } path ? "file://" + path : null;

    public void SaveToCache(string url, byte[] bytes) => FileEx.WriteAllBytes(DownloadHelper.ConvertUrlToLocalPath(url), bytes);

    /// <summary>Drops a copy that turned out to be damaged. Answers whether one went, so that fetching again is worth while.</summary>
    public bool Forget(string url) => DownloadHelper.GetLocalCachePath(url) is { Length: > 0 } path && Disk.Try(path, File.Delete);
}
