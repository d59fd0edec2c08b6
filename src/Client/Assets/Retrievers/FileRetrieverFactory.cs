using System.Collections;
using glib;
using static FileRetrieverConstDefine;

/// <summary>Picks the retriever for a URL: http, https, or "StreamingAssets://", "Resources://", "PersistentData://" and a path.</summary>
public static class FileRetrieverFactory
{
    /// <summary>A new retriever, which the caller owns; null for an unknown scheme or type.</summary>
    /// <param name="retrieverType">Empty or "auto" lets the scheme decide.</param>
    /// <param name="trimedUrl">What to hand to the retriever.</param>
    public static IFileRetriever? GetRetriever(string url, string? retrieverType, out string trimedUrl)
    {
        trimedUrl = url;
        if (retrieverType is null or "" or FileRetrieverType_Auto)
        {
            string scheme = UnifiedUrl.DetectProtocolTypeByUrl(url);
            retrieverType = scheme switch
            {
                "http" or "https" => FileRetrieverType_Http,
                "StreamingAssets" => FileRetrieverType_StreamingAssets,
                "Resources" => FileRetrieverType_ResourcesFolder,
                "PersistentData" => FileRetrieverType_PersistentDataPath,
                _ => null,
            };
            if (retrieverType is not (null or FileRetrieverType_Http))
                trimedUrl = url[$"{scheme}://".Length..];
        }

        return retrieverType switch
        {
            FileRetrieverType_Http => new FileRetriever_Web(HttpRetryTimes),
            FileRetrieverType_StreamingAssets => new FileRetriever_StreamingAssetsFolder(StreamingAssetsRetryTimes),
            FileRetrieverType_ResourcesFolder => new FileRetriever_ResourcesFolder(),
            FileRetrieverType_PersistentDataPath => new FileRetriever_PersistentDataPath(),
            _ => null,
        };
    }

    /// <summary>Fetches one URL, through the download cache where it names the web.</summary>
    public static IEnumerator LoadInRoutine(string resourcePath, Action<bool, string?, byte[]?>? onComplete)
    {
        using IFileRetriever? retriever = GetRetriever(resourcePath, FileRetrieverType_Auto, out string path);
        if (retriever is null)
            Report(false, "unknown scheme", null);
        else
            yield return retriever.RetriveResourceByPath(path, true, Report);

        void Report(bool succeeded, string? error, byte[]? bytes)
        {
            if (!succeeded)
                Debug.LogError("retrive url failed:" + resourcePath);
            onComplete?.Invoke(succeeded, error, bytes);
        }
    }
}
