using System.Collections;
using Engine.Platform;

/// <summary>Reads a file from the program's own folder; in an editor only, and fails anywhere else.</summary>
public sealed class I18NResourceRetriever_DataFolder(int retryTimes) : I18NResourceRetriever_Web(retryTimes)
{
    public override IEnumerator RetriveResourceByPath(
        string resourcePath, bool readWriteCache, Action<bool, string?, byte[]?>? onComplete) =>
        Utils.IsEditor
            ? FetchWithin(App.DataPath, resourcePath, onComplete)
            : Refuse($"{nameof(I18NResourceRetriever_DataFolder)} can use only in editor mode", onComplete);
}
