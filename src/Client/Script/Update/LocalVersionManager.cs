/*
 * Merges the file list shipped in the package with the index of the cache folder into one
 * dictionary, from which lookups learn where the current copy of a file lies. ReadPackageContent
 * and ReadLocalContent load one list each and then have ListPresentFiles rebuild that dictionary,
 * so they can run in either order. Both are routines and do nothing until they are run. Text that
 * cannot be parsed goes to the interupter and leaves the former list in place.
 */
using System.Collections;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Platform;

namespace glib;

/// <summary>Knows which versioned files the client has, and where: the package's list, overlaid by the index of the downloads.</summary>
public sealed partial class LocalVersionManager
{
    public const uint FILE_POS_PACKAGE = 1;
    public const uint FILE_POS_LOCAL_DATA = 2;
    public const string VSYNC_FOLDER_NAME = "vsync";
    public const string FILES = "Files";

    private readonly Dictionary<string, FileItem> _localExistFileDic = new(1024);
    /// <summary>
    /// Kept apart from the merged dictionary, where a download hides the package entry of its name;
    /// CleanUpVersionFiles needs the hidden entry to see that the package carries the file.
    /// </summary>
    private readonly Dictionary<string, FileItem> _packageFileDic = new(1024);
    /// <summary>
    /// Commit does not touch it, so after a download session it still holds the version read
    /// before; RemoveLocalCacheForce empties it.
    /// </summary>
    private string _localVersion = "";

    /// <summary>The package's list as it was read.</summary>
    public JsonNode FilesInPackage { get; set; } = EmptyList();

    /// <summary>The index as it was read or last written.</summary>
    public JsonNode FilesInPersistentData { get; set; } = EmptyList();

    /// <summary>
    /// Evaluated anew at each enumeration. Commit copies it to an array first, because
    /// ListPresentFiles changes the dictionary beneath it.
    /// </summary>
    internal IEnumerable<FileItem> Downloads => _localExistFileDic.Values.Where(file => file.IsDownload);

    private static string CacheRoot => $"{App.PersistentPath}/{VSYNC_FOLDER_NAME}";

    /// <exception cref="ArgumentException">The path leaves the cache folder.</exception>
    public static string GetLocalCachePath(string relPath) => App.Inside(CacheRoot, relPath);

    public static string GetLocalCacheUrl(string relPath) => "file://" + GetLocalCachePath(relPath);

    /// <summary>The empty text for a missing file.</summary>
    public string ReadLocalFileTextByRelPath(string relPath) =>
        GetLocalCachePath(relPath) is var path && File.Exists(path) ? FileEx.ReadAllText(path) : "";

    public byte[] ReadLocalFileBytesByRelPath(string relPath) => FileEx.ReadAllBytes(GetLocalCachePath(relPath));

    public void WriteLocalFileTextByRelPath(string relPath, string text) =>
        FileEx.WriteAllText(GetLocalCachePath(relPath), text, Encoding.UTF8);

    public void WriteLocalFileBytesByRelPath(string relPath, byte[] bytes) => FileEx.WriteAllBytes(GetLocalCachePath(relPath), bytes);

    public IEnumerator ReadPackageContent(WaitAndConfirmInstruction? interupter)
    {
        byte[]? list = null;
        using (var retriever = new FileRetriever_StreamingAssetsFolder(FileRetrieverConstDefine.HttpRetryTimes))
            yield return retriever.RetriveResourceByPath(VersionSystemConst.LOCAL_JSON_NAME, false, (_, _, bytes) => list = bytes);
        if (list is null)
            yield break;

        // The cipher refuses what it has not made, and that is then the plain list.
        list = QenCLoader.LineUpIxTexture(list, QenCLoaderHelper.GetCLoaderOrder(VersionSystemConst.LOCAL_JSON_NAME)) ?? list;
        // ParseList throws before the assignment, so a bad list leaves FilesInPackage and both
        // dictionaries as they were.
        if (!Attempt(interupter, () => FilesInPackage = ParseList(StringUtils.DecodeFile(list))))
            yield break;

        // AddEntries takes the path from "p"; a package file is found under its own name, so the
        // name is written there.
        foreach (JsonObject entry in EntriesOf(FilesInPackage))
            entry["p"] = JsonUtils.GetString(entry, "f");
        yield return AddLocalExistFileContents(_packageFileDic, FILE_POS_PACKAGE, FilesInPackage);
        ListPresentFiles();
    }

    public IEnumerator ReadLocalContent(WaitAndConfirmInstruction? interupter)
    {
        // A missing index reads as the empty text and gives an empty list without a report. A
        // broken one is reported and keeps the former list and version, and the files are still
        // checked on disk again below.
        Attempt(interupter, () =>
        {
            string text = ReadLocalFileTextByRelPath(VersionSystemConst.LOCAL_JSON_NAME);
            FilesInPersistentData = text == "" ? EmptyList() : ParseList(text);
            _localVersion = JsonUtils.GetString(JsonUtils.GetJson(FilesInPersistentData, "Meta"), "Version");
        });
        ListPresentFiles();
        yield break;
    }

    /// <summary>Enters a list's files in order, so the last of a name wins. A download counts only while it lies there whole.</summary>
    public IEnumerator AddLocalExistFileContents(Dictionary<string, FileItem> map, uint position, JsonNode? list)
    {
        AddEntries(map, position, list);
        yield break;
    }

    public void AddSingleLocalExistFileContents(
        Dictionary<string, FileItem> map, uint position, string name, int size, string md5, string path) =>
        map[name] = new FileItem(position, size, md5, name, path);

    /// <summary>
    /// The package is asked on its own because a download of another size or md5 may hide its
    /// entry. CleanUpVersionFiles drops such a download once the map names the package's copy.
    /// </summary>
    public bool IsLocalFileExist(string name, int size, string md5) =>
        Holds(_packageFileDic, name, size, md5) || Holds(_localExistFileDic, name, size, md5);

    /// <summary>The version that the index named when it was read; empty when the last pass had failures.</summary>
    public string GetCurrentVersion() => _localVersion;

    /// <summary>
    /// True also for a path that no list knows, in step with CurrentCopyOf.
    /// </summary>
    public bool IsFileInPackage(string originPath) => !IsFileInLocalData(originPath);

    public bool IsFileInPackageOrDownloaded(string originPath) => _localExistFileDic.ContainsKey(originPath);

    public bool IsFileInLocalData(string originPath) => _localExistFileDic.GetValueOrDefault(originPath).IsDownload;

    public string GetRetrieverUrl(string originPath)
    {
        FileItem copy = CurrentCopyOf(originPath);
        return ComposeDownloadUrl(copy.FilePos, copy.FileRelPath);
    }

    public string GetRealFilePath(string originPath)
    {
        // The version paths are built with forward slashes, so hres\sa\x is looked up as
        // hres/sa/x. GetRetrieverUrl looks its path up as given.
        FileItem copy = CurrentCopyOf(originPath.Replace('\\', '/'));
        return ComposeRealFilePath(copy.FilePos, copy.FileRelPath);
    }

    private static string ComposeDownloadUrl(uint position, string path)
    {
        if (position == FILE_POS_LOCAL_DATA)
            return $"PersistentData://{VSYNC_FOLDER_NAME}/{path}";
        if (VersionSystemConst.IsStreamingAssetsPath(path))
            return "StreamingAssets://" + path[VersionSystemConst.StreamingAssetsFolderFullPrefix.Length..];
        if (VersionSystemConst.IsResourcesFolderPath(path))
            return "Resources://" + path[VersionSystemConst.ResourcesFolderFullPrefix.Length..];
        return path;
    }

    private static string ComposeRealFilePath(uint position, string path)
    {
        if (position == FILE_POS_LOCAL_DATA)
            return GetLocalCacheUrl(path);
        return VersionSystemConst.IsStreamingAssetsPath(path)
            ? Path.Join(Utils.GetStreamingAssetsURL(), path[VersionSystemConst.StreamingAssetsFolderFullPrefix.Length..])
            : path;
    }

    private static JsonObject EmptyList() => new() { [FILES] = new JsonArray() };

    private static JsonObject ParseList(string text) =>
        JsonUtils.Parse(text) as JsonObject ?? throw new JsonException($"{VersionSystemConst.LOCAL_JSON_NAME} is no list of files.");

    private static IEnumerable<JsonObject> EntriesOf(JsonNode? list) => JsonUtils.GetArray(list, FILES).OfType<JsonObject>();

    private static bool Holds(Dictionary<string, FileItem> map, string name, int size, string md5) =>
        map.TryGetValue(name, out FileItem file) && file.Size == size && file.Md5 == md5;

    /// <summary>
    /// The safety test comes first, since GetLocalCachePath throws an ArgumentException for a path
    /// outside the folder. Whole means present at the listed length; the md5 is not computed.
    /// </summary>
    private static bool IsWhole(string path, int size) =>
        App.IsSafeRelativePath(path) && new FileInfo(GetLocalCachePath(path)) is { Exists: true } file && file.Length == size;

    /// <summary>
    /// Other kinds of exception pass through. A yield return is not allowed in a try block with a
    /// catch, so the routines hand their work over as an Action.
    /// </summary>
    private static bool Attempt(WaitAndConfirmInstruction? interupter, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            interupter?.DoHandleException(e);
            return false;
        }
    }

    /// <summary>What no list knows counts as a file of the package.</summary>
    private FileItem CurrentCopyOf(string path) => _localExistFileDic.GetValueOrDefault(path, new(FILE_POS_PACKAGE, 0, "", path, path));

    private void AddEntries(Dictionary<string, FileItem> map, uint position, JsonNode? list)
    {
        foreach (JsonObject entry in EntriesOf(list))
        {
            string name = JsonUtils.GetString(entry, "f"), path = JsonUtils.GetString(entry, "p");
            int size = JsonUtils.GetInt(entry, "s");
            // Package entries are taken unchecked. If the package lists a file with 10 bytes and
            // the index lists it with 12, but only 7 lie on disk, the download is skipped and the
            // package's copy stays current.
            if (position != FILE_POS_LOCAL_DATA || IsWhole(path, size))
                AddSingleLocalExistFileContents(map, position, name, size, JsonUtils.GetString(entry, "m"), path);
        }
    }

    /// <summary>In one step, because readers go on while a later run checks again.</summary>
    private void ListPresentFiles()
    {
        _localExistFileDic.Clear();
        foreach ((string name, FileItem file) in _packageFileDic)
            _localExistFileDic[name] = file;
        // Comes second, so that a whole download replaces the package entry of the same name.
        AddEntries(_localExistFileDic, FILE_POS_LOCAL_DATA, FilesInPersistentData);
    }
}
