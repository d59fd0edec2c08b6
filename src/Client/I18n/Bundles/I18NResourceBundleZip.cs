using System.Collections;
using System.IO.Compression;

/// <summary>
/// A zip archive, extracted into a folder of its own. A key is a name of the meta file, an entry's name, or one without its extension.
/// </summary>
public sealed class I18NResourceBundleZip : I18NResourceBundleBase
{
    private const int ChunkSize = 4096;

    /// <summary>Of entries, and of the folders on their ways: each takes room on the disk, however short the archive says it.</summary>
    private const int MostNames = 10_000;

    private readonly Dictionary<string, string> _dicResEntryPaths = [];
    private readonly Dictionary<string, II18NRes> _dicResEntries = [];

    /// <summary>The extracted files stay until the manager's next start.</summary>
    public override void Dispose()
    {
        _dicResEntryPaths.Clear();
        _dicResEntries.Clear();
    }

    public override IEnumerator UnpackResourceBundle(byte[] resourceBytes, Action<bool, string?, object?>? onComplete)
    {
        _dicResEntries.Clear();
        string? failure = Extract(resourceBytes, Path.Combine(I18NDirectory.ZipTempFolder, Guid.NewGuid().ToString()));
        onComplete?.Invoke(failure == null, failure ?? "", this);
        yield break;
    }

    public override void GetResourceBytesByPath(string path, Action<bool, string?, object?>? onComplete)
    {
        if (GetExtractedRes(path) == null)
            onComplete?.Invoke(false, "can not load ", path);
        else
            GetRawResource(path, onComplete);
    }

    public override bool ContainsResource(string path) => _dicResEntryPaths.ContainsKey(path) || _meteInfo.ContainsResouce(path);

    public override bool TQuery<T>(out T? result, string key)
        where T : class
    {
        if (GetMetaConf(key) is not { } meta)
            return HandOut(TryGetResourceByName(key), out result);

        II18NRes? res = GetExtractedRes(meta.Path);
        if (res == null)
            Debug.LogError("I18NBundleManger:", "res does not exist:" + key);
        return HandOut(res, out result);
    }

    public override void DestroyRes(II18NRes cachedObject)
    {
        // An object that is given back twice must not take its successor's record along.
        if (cachedObject.Name is { } name && _dicResEntries.GetValueOrDefault(name) == cachedObject)
            _dicResEntries.Remove(name);
    }

    public override void GetRawResource(string path, Action<bool, string?, object?>? onComplete)
    {
        byte[]? bytes = null;
        if (_dicResEntryPaths.TryGetValue(path, out string? file) && Disk.Try(file, _ => bytes = File.ReadAllBytes(file)))
            onComplete?.Invoke(true, null, bytes);
        else
            onComplete?.Invoke(false, "can not load ", path);
    }

    public void SaveResource(string zipEntryPath, string fullZipPath) => _dicResEntryPaths[zipEntryPath] = fullZipPath;

    /// <summary>The type that the meta file gives the entry, or the empty text.</summary>
    public string GetResourceTypeByPath(string zipEntryPath) => _meteInfo.GetResouceEntryByPath(zipEntryPath)?.ResType ?? "";

    public II18NRes? GetExtractedRes(string? resPath) =>
        resPath == null ? null : GetExtractedResByType(resPath, GetResourceTypeByPath(resPath));

    /// <summary>The entry's record, which is made of that type unless it exists. Null for an unknown entry or type.</summary>
    public II18NRes? GetExtractedResByType(string resPath, string type)
    {
        if (_dicResEntries.TryGetValue(resPath, out II18NRes? known))
            return known;
        if (!_dicResEntryPaths.TryGetValue(resPath, out string? file) || I18NResFactory.CreateRes(type) is not { } res)
            return null;

        res.ResBundle = this;
        res.Name = resPath;
        res.FilePath = file;
        return _dicResEntries[resPath] = res;
    }

    /// <summary>The record of the entry of that name, or else of that name and the first known extension that fits.</summary>
    public II18NRes? TryGetResourceByName(string key)
    {
        II18NRes? res = null;
        if (!_dicResEntryPaths.ContainsKey(key))
            I18NResFactory.LoopSupportedExtensionDo(TryExtension);
        else if (I18NResFactory.DetectResTypeByExtensionName(key) is { } type)
            res = GetExtractedResByType(key, type);
        else
            Debug.LogError("TryGetResourceByName:unsupport extension:", key);
        return res;

        bool TryExtension(string extension, string type)
        {
            res = GetExtractedResByType($"{key}.{extension}", type);
            return res != null;
        }
    }

    /// <summary>Answers why it failed, or null.</summary>
    private string? Extract(byte[] bytes, string folder)
    {
        try
        {
            // A packed entry gives no more than the length that it claims; a stored one gives its bytes, whatever it claims.
            using var archive = new ZipArchive(new MemoryStream(bytes, writable: false));
            if (archive.Entries.Sum(entry => (decimal)Math.Max(entry.Length, entry.CompressedLength)) > I18NResourceRetriever_Web.MostBytes)
                throw new InvalidDataException("The archive holds too much.");
            if (archive.Entries.Count > MostNames || CountFolders(archive) > MostNames)
                throw new InvalidDataException("The archive holds too many names.");

            foreach (ZipArchiveEntry entry in archive.Entries.Where(entry => entry.FullName != ""))
                Extract(entry, folder);
            return null;
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException or NotSupportedException)
        {
            Debug.LogError("ZipExtractException:", error.Message, "\n", error.StackTrace);
            return error.Message;
        }
    }

    private static int CountFolders(ZipArchive archive)
    {
        int count = 0;
        string last = "";

        // Sorted, all that lies in a folder comes together, so only what the last name lacks is new.
        foreach (string name in archive.Entries.Select(PathOf).Order(StringComparer.Ordinal))
        {
            count += name.AsSpan(name.AsSpan().CommonPrefixLength(last)).Count('/');
            last = name;
        }

        return count;
    }

    private static string PathOf(ZipArchiveEntry entry) => entry.FullName.Replace('\\', '/');

    private void Extract(ZipArchiveEntry entry, string folder)
    {
        string name = PathOf(entry);
        string target = Disk.Within(folder, name) ?? throw new InvalidDataException($"The entry {name} leads out of its folder.");
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        if (name.EndsWith('/'))
            return;

        // The zip reader does not look at the checksum, and damage that passes here would stay in the download cache.
        var crc = new CrcUtil();
        using Stream content = entry.Open(), file = File.Create(target);
        var chunk = new byte[ChunkSize];
        for (int count; (count = content.Read(chunk)) > 0;)
        {
            crc.Update(chunk, 0, count);
            file.Write(chunk, 0, count);
        }

        if (crc.Value != entry.Crc32)
            throw new InvalidDataException($"The entry {name} is damaged.");
        SaveResource(entry.FullName, target);
    }
}
