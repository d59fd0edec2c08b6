using System.Collections;
using System.Text;
using System.Text.Json.Nodes;
using Engine.Platform;

namespace glib;

// Changes to the cache folder. Each goes: new files, then the index, then away with the old files. Every version of a file has its own
// name and every write ends in a rename, so wherever the program dies the index names only whole files.
public sealed partial class LocalVersionManager
{
    private const string UnfinishedSuffix = ".part";

    private readonly List<DownloadedFile> _downloadedFileList = new(64);

    public void StartDownloadSession() => _downloadedFileList.Clear();

    /// <summary>Keeps a file in memory until the pass ends.</summary>
    public void AddNewFileToCache(string version, string srcPath, string dstPath, string md5, int size, byte[] bytes) =>
        _downloadedFileList.Add(new DownloadedFile(dstPath, srcPath, md5, size, bytes));

    /// <summary>Writes the files of the pass and the index. What cannot be written is told and is not present afterwards.</summary>
    public IEnumerator EndDownloadSession(WaitAndConfirmInstruction? interupter, string version, string cdnRoot, bool allSucc)
    {
        FileItem[] written = [.. _downloadedFileList.Where(file => TryWrite(file.DstPath, file.ResultBytes)).Select(ItemOf)];
        var meta = new JsonObject { ["CdnRoot"] = cdnRoot };
        bool isComplete = allSucc && written.Length == _downloadedFileList.Count;
        if (isComplete)
            meta["Version"] = version;

        _downloadedFileList.Clear();
        if (written.Length > 0 || (!isComplete && CopyMeta()?["Version"] != null))
            Commit(meta, Downloads.Concat(written));
        yield break;
    }

    /// <summary>Writes one file and its index entry at once.</summary>
    public IEnumerator PerformSingleResFileToLocal(string cdnRoot, string name, int size, string md5, string dstPath, byte[] bytes)
    {
        if (TryWrite(dstPath, bytes))
            Commit(CopyMeta() ?? new JsonObject { ["CdnRoot"] = cdnRoot }, Downloads.Append(ItemOf(new(dstPath, name, md5, size, bytes))));
        yield break;
    }

    /// <summary>Removes the downloads that the map has dropped or that the package now carries, and what a killed run has left.</summary>
    /// <returns>False when that failed, and downloads that are out of date still count.</returns>
    public bool CleanUpVersionFiles(WaitAndConfirmInstruction? interupter, IEnumerable<FileItem> mapFiles)
    {
        RemoveLeftovers();
        HashSet<string> needed = [.. mapFiles
            .Where(file => !Holds(_packageFileDic, file.FileLocalName, file.Size, file.Md5))
            .Select(file => file.FileLocalName)
            .Append(VersionSystemConst.LOCAL_JSON_NAME)];
        FileItem[] kept = [.. Downloads.Where(file => needed.Contains(file.FileLocalName))];
        if (kept.Length < Downloads.Count() && !Commit(CopyMeta(), kept))
        {
            interupter?.DoHandleException(new IOException("CleanUpVersionFiles Error: the index cannot be written"));
            return false;
        }
        return true;
    }

    /// <summary>Deletes and forgets every download.</summary>
    public IEnumerator RemoveLocalCacheForce()
    {
        if (Directory.Exists(CacheRoot))
            Disk.Try(CacheRoot, folder => Directory.Delete(folder, recursive: true));
        FilesInPersistentData = EmptyList();
        _localVersion = "";
        ListPresentFiles();
        yield break;
    }

    /// <summary>False when it cannot be written, which the update screen and the log are told.</summary>
    internal static bool TryWrite(string relPath, byte[] bytes, bool durable = false)
    {
        try
        {
            string path = GetLocalCachePath(relPath);
            AtomicFile.WriteVia(path + UnfinishedSuffix, path, bytes, durable);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Debug.LogError($"Fail write file:{relPath}: {e.Message}");
            UpdateLog.Trouble($"{relPath} cannot be saved: {e.Message}");
            return false;
        }
    }

    /// <summary>Whether a file of the cache, or the temporary one of its writing, may bear that name: no folder must.</summary>
    internal static bool IsNameOfFile(string name) => IsNamedLikeDownload(name)
        || name.StartsWith(VersionSystemConst.LOCAL_JSON_NAME, StringComparison.OrdinalIgnoreCase)
        || name.StartsWith(GVersionSystem.KeptMapName, StringComparison.OrdinalIgnoreCase);

    private static FileItem ItemOf(DownloadedFile file) => new(FILE_POS_LOCAL_DATA, file.Size, file.Md5, file.SrcPath, file.DstPath);

    private static bool IsNamedLikeDownload(string path)
    {
        GVersionSystem.ExtractMd5SizeFromDstPath(Path.GetFileName(path), out string md5, out _);
        return md5.Length == 32 && md5.All(char.IsAsciiHexDigit);
    }

    private JsonNode? CopyMeta() => JsonUtils.GetJson(FilesInPersistentData, "Meta")?.DeepClone();

    /// <summary>Makes these the downloads, the last of each name; when the index cannot be written, all stays as it was.</summary>
    private bool Commit(JsonNode? meta, IEnumerable<FileItem> downloads)
    {
        FileItem[] before = [.. Downloads];
        FileItem[] after = [.. downloads.GroupBy(file => file.FileLocalName, (_, copies) => copies.Last())];
        var index = new JsonObject
        {
            ["Meta"] = meta ?? new JsonObject(),
            [FILES] = new JsonArray([.. after.Select(file =>
                new JsonObject { ["f"] = file.FileLocalName, ["s"] = file.Size, ["m"] = file.Md5, ["p"] = file.FileRelPath })]),
        };
        if (!TryWrite(VersionSystemConst.LOCAL_JSON_NAME, Encoding.UTF8.GetBytes('\uFEFF' + index.ToJsonString()), durable: true))
            return false;

        FilesInPersistentData = index;
        ListPresentFiles();
        DeleteUnlisted(before.Select(file => GetLocalCachePath(file.FileRelPath)));
        return true;
    }

    // Scripts keep files of their own in the folder, so only what looks like ours goes.
    private void RemoveLeftovers()
    {
        if (Directory.Exists(CacheRoot))
        {
            Disk.Try(CacheRoot, root => DeleteUnlisted(Directory.GetFiles(root, "*", SearchOption.AllDirectories)
                .Where(path => path.EndsWith(UnfinishedSuffix, StringComparison.Ordinal) || IsNamedLikeDownload(path))));
        }
    }

    // Some file systems tell no letter case, and there a new name may be the old file.
    private void DeleteUnlisted(IEnumerable<string> paths)
    {
        IEnumerable<string> listed = Downloads.Select(file => Path.GetFullPath(GetLocalCachePath(file.FileRelPath)));
        foreach (string path in paths.Select(Path.GetFullPath).Except(listed, StringComparer.OrdinalIgnoreCase))
            Disk.Try(path, File.Delete);
    }
}
