using System.Collections;

namespace glib;

/// <summary>Routines that read the current copy of a file of the package: the downloaded one where there is one.</summary>
internal static class VersionedFile
{
    /// <param name="done">Gets null when the file cannot be read, which the retriever has logged by then.</param>
    public static IEnumerator Read(string relativePath, Action<byte[]?> done)
    {
        string url = G.VersionSystem.GetRetrieverUrl(VersionSystemConst.ComposeStreamingAssetsFolderPath(relativePath));
        return FileRetrieverFactory.LoadInRoutine(url, (_, _, bytes) => done(bytes));
    }

    /// <param name="loaded">Is called only when the file could be read.</param>
    public static IEnumerator ReadText(string relativePath, Action<string> loaded) => Read(relativePath, bytes =>
    {
        if (bytes != null)
            loaded(StringUtils.DecodeFile(bytes));
    });
}
