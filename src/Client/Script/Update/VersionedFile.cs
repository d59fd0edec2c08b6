using System.Collections;
using Engine.Platform;

namespace glib;

/// <summary>Routines that read the current copy of a file of the package: the downloaded one where there is one.</summary>
internal static class VersionedFile
{
    /// <param name="done">Gets null when the file cannot be read, which has been logged by then.</param>
    public static IEnumerator Read(string relativePath, Action<byte[]?> done)
    {
        string url = G.VersionSystem.GetRetrieverUrl(VersionSystemConst.ComposeStreamingAssetsFolderPath(relativePath));

        // The package's retriever would report a missing file a second time, as a failed download.
        if (url.StartsWith("StreamingAssets://", StringComparison.Ordinal) && !File.Exists(Disk.Within(App.PackagePath, relativePath)))
        {
            Debug.LogError("retrive url failed:" + url);
            done(null);
            yield break;
        }
        yield return FileRetrieverFactory.LoadInRoutine(url, (_, _, bytes) => done(bytes));
    }

    /// <param name="loaded">Is called only when the file could be read.</param>
    public static IEnumerator ReadText(string relativePath, Action<string> loaded) => Read(relativePath, bytes =>
    {
        if (bytes != null)
            loaded(StringUtils.DecodeFile(bytes));
    });
}
