using System.Collections;
using Engine.Platform;

/// <summary>Reads a file from the folder that is shipped with the program.</summary>
public sealed class I18NResourceRetriever_StreamingAssets(int retryTimes) : I18NResourceRetriever_Web(retryTimes)
{
    public override IEnumerator RetriveResourceByPath(
        string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete) =>
        FetchWithin(App.PackagePath, resourcePath, onComplete);
}
