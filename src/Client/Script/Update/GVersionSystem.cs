using System.Collections;

namespace glib;

/// <summary>Keeps the client's files up to date and knows where the current copy of each lies.</summary>
// PENDING(GVersionSystem): the hot update; so far every file is the package's
public sealed class GVersionSystem : IInitializable
{
    public void Initialize(object? context)
    {
    }

    public IEnumerator WaitForUpdateComplete()
    {
        yield break;
    }

    /// <summary>The address under which a file retriever finds the current copy of a version path.</summary>
    public string GetRetrieverUrl(string originPath)
    {
        if (VersionSystemConst.IsStreamingAssetsPath(originPath))
            return "StreamingAssets://" + originPath[VersionSystemConst.StreamingAssetsFolderFullPrefix.Length..];
        if (VersionSystemConst.IsResourcesFolderPath(originPath))
            return "Resources://" + originPath[VersionSystemConst.ResourcesFolderFullPrefix.Length..];
        return originPath;
    }

    /// <summary>Where the current copy of a version path lies.</summary>
    public string GetRealFilePath(string originPath) => VersionSystemConst.IsStreamingAssetsPath(originPath)
        ? Path.Join(Utils.GetStreamingAssetsURL(), originPath[VersionSystemConst.StreamingAssetsFolderFullPrefix.Length..])
        : originPath;
}
