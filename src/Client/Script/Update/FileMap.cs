using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Engine.Platform;

namespace glib;

/// <summary>The files of one version as the server lists them, and what of that list may be believed.</summary>
internal sealed class FileMap
{
    private readonly byte[] _bytes;
    private readonly byte[]? _signature;
    private readonly OrderedDictionary<string, FileItem> _files = [];

    // Two files with one MD5 can be made to order, so a map may also give each script its SHA-256, under the key "H".
    private readonly Dictionary<string, string> _scriptDigests = [];

    /// <param name="signature">Null when the server has none.</param>
    /// <exception cref="JsonException">The bytes are no file map.</exception>
    public FileMap(string url, byte[] bytes, byte[]? signature)
    {
        Url = url;
        _bytes = bytes;
        _signature = signature;
        Document = JsonUtils.Parse(StringUtils.DecodeFile(bytes)) as JsonObject ?? throw new JsonException("The file map is no object.");
        Origin = signature != null && IsPublishersSignature(bytes, signature) ? Origin.Publisher : Origin.Unknown;
        foreach (JsonObject entry in JsonUtils.GetArray(Document, LocalVersionManager.FILES).OfType<JsonObject>())
        {
            FileItem file = ReadEntry(entry);
            if (_files.TryAdd(file.FileLocalName, file) && file.IsScript && JsonUtils.GetString(entry, "H") is not "" and var digest)
                _scriptDigests[file.FileLocalName] = digest;
        }

        JsonNode? meta = JsonUtils.GetJson(Document, "Meta");
        Version = JsonUtils.GetString(meta, "Version");

        // A root relative to the map lets a signed map move to another host or port.
        string root = JsonUtils.GetString(meta, "CdnRoot");
        CdnRoot = !Address.TryWeb(root, out _) && Address.TryWeb(url, out Uri? place) && Uri.TryCreate(place, root, out Uri? resolved)
            ? resolved.AbsoluteUri
            : root;
    }

    public string Url { get; }

    public JsonObject Document { get; }

    /// <summary>The publisher, when the signature is his.</summary>
    public Origin Origin { get; }

    public string Version { get; }

    public string CdnRoot { get; }

    public IReadOnlyList<FileItem> Files => _files.Values;

    /// <summary>Reads what <see cref="ToKeptText"/> made, and checks the signature anew. Null for any other text.</summary>
    public static FileMap? FromKeptText(string text)
    {
        try
        {
            return text.Split('\n') is [string bytes, string signature]
                ? new FileMap("", Convert.FromBase64String(bytes), Convert.FromBase64String(signature))
                : null;
        }
        catch (Exception e) when (e is FormatException or JsonException)
        {
            return null;
        }
    }

    /// <summary>The map as it came, with its signature.</summary>
    public string ToKeptText() => $"{Convert.ToBase64String(_bytes)}\n{Convert.ToBase64String(_signature ?? [])}";

    public FileItem? Find(string versionPath) => _files.TryGetValue(versionPath, out FileItem file) ? file : null;

    /// <summary>Whether the map offers this very copy.</summary>
    public bool Lists(FileItem copy) => Find(copy.FileLocalName) is { } file && (file.Size, file.Md5) == (copy.Size, copy.Md5);

    /// <summary>Whether the content has the size and the digests that the map gives the file.</summary>
    public bool Describes(string versionPath, byte[] content) =>
        Find(versionPath) is { } file && Describes(file, content)
        && (!_scriptDigests.TryGetValue(versionPath, out string? digest) || Spells(digest, SHA256.HashData(content)));

    /// <summary>Whether the content is that of any file of the map.</summary>
    public bool Describes(byte[] content) => Files.Any(file => Describes(file, content));

    /// <summary>Whether the map has a say about the file.</summary>
    public bool Governs(FileItem file) => !file.Acts || Origin.MayAct();

    /// <summary>
    /// Whether the file may be fetched and stored under its download path. In an unsigned map that path must name the content,
    /// or a data file could take the place of the index or of a script that came earlier. No folder of it may lie in the way of another
    /// file. And the file must have a version path, so that the next honest map can remove it.
    /// </summary>
    public bool Permits(FileItem file)
    {
        if (!App.IsSafeRelativePath(file.FileRelPath) || !Governs(file))
            return false;

        GVersionSystem.ExtractMd5SizeFromDstPath(file.FileRelPath, out string md5, out int size);
        bool namesContent = size == file.Size && md5 != "" && md5.Equals(file.Md5, StringComparison.OrdinalIgnoreCase);
        bool isInTheWay = file.FileRelPath.Split('/')[..^1].Any(LocalVersionManager.IsNameOfFile);
        bool isVersionPath = file.FileLocalName.StartsWith(VersionSystemConst.Root + "/", StringComparison.Ordinal);
        return Origin.MayAct() || (namesContent && !isInTheWay && isVersionPath);
    }

    private static bool Describes(FileItem file, byte[] content) =>
        content.Length == file.Size && Spells(file.Md5, MD5.HashData(content));

    private static bool Spells(string text, byte[] digest) => Convert.ToHexString(digest).Equals(text, StringComparison.OrdinalIgnoreCase);

    private static FileItem ReadEntry(JsonObject entry)
    {
        string path = JsonUtils.GetString(entry, "P"), md5 = JsonUtils.GetString(entry, "M");
        int size = JsonUtils.GetInt(entry, "S");
        if (size == 0 || md5 == "")
        {
            GVersionSystem.ExtractMd5SizeFromDstPath(path, out md5, out size);
            entry["M"] = md5;
            entry["S"] = size;
        }

        return size >= 0
            ? new FileItem(LocalVersionManager.FILE_POS_LOCAL_DATA, size, md5, JsonUtils.GetString(entry, "F"), path)
            : throw new JsonException($"The file map gives {path} a negative size.");
    }

    private static bool IsPublishersSignature(byte[] bytes, byte[] signature)
    {
        try
        {
            using var key = ECDsa.Create();
            key.ImportFromPem(File.ReadAllText(App.Inside(App.PackagePath, UpdateSettings.Current.PublicKeyFile)));
            return key.VerifyData(bytes, signature, HashAlgorithmName.SHA256);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or CryptographicException)
        {
            Debug.LogWarning($"The publisher's key (setting update.publicKeyFile) cannot be read: {e.Message}");
            return false;
        }
    }
}
