using System.Collections;
using Engine.Platform;

/// <summary>Reads a file from the folder that is shipped with the program.</summary>
public class FileRetriever_StreamingAssetsFolder(int retryTimes) : FileRetriever_Web(retryTimes)
{
    public override IEnumerator RetriveResourceByPath(string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete)
    {
        if (Disk.Within(App.PackagePath, I18NUrlProcessor.ReplaceWildcard(resourcePath)) is { } path)
            yield return base.RetriveResourceByPath(path, false, onComplete);
        else
            onComplete?.Invoke(false, "file not exist", null);
    }
}
