using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Platform;

namespace glib;

/// <summary>The files of one version as the server lists them, and what of that list may be believed.</summary>
internal sealed class FileMap
{
    private const string ModuleFolder = VersionSystemConst.StreamingAssetsFolderFullPrefix + "Runtimes/";
    private const string ModuleList = VersionSystemConst.StreamingAssetsFolderFullPrefix + "plugins.xml";

    /// <param name="signature">Null when the server has none.</param>
    /// <exception cref="JsonException">The bytes are no file map.</exception>
    public FileMap(string url, byte[] bytes, byte[]? signature)
    {
        Url = url;
        Document = JsonUtils.Parse(StringUtils.DecodeFile(bytes)) as JsonObject ?? throw new JsonException("The file map is no object.");
        IsSigned = signature != null && IsPublishersSignature(bytes, signature);
        IEnumerable<JsonObject> entries = JsonUtils.GetArray(Document, LocalVersionManager.FILES).OfType<JsonObject>();
        Files = [.. entries.Select(ReadEntry).DistinctBy(file => file.FileLocalName)];

        JsonNode? meta = JsonUtils.GetJson(Document, "Meta");
        Version = JsonUtils.GetString(meta, "Version");

        // A root relative to the map lets a signed map move to another host or port.
        string root = JsonUtils.GetString(meta, "CdnRoot");
        CdnRoot = !Address.TryWeb(root, out _) && Uri.TryCreate(new Uri(url), root, out Uri? resolved) ? resolved.AbsoluteUri : root;
    }

    public string Url { get; }

    public JsonObject Document { get; }

    public bool IsSigned { get; }

    public string Version { get; }

    public string CdnRoot { get; }

    public IReadOnlyList<FileItem> Files { get; }

    /// <summary>Scripts run with all the player's rights, so only a signed map has a say about them.</summary>
    public bool Governs(FileItem file) =>
        IsSigned || !(file.FileLocalName == ModuleList || file.FileLocalName.StartsWith(ModuleFolder, StringComparison.Ordinal));

    /// <summary>
    /// Whether the file may be fetched and stored under its download path. In an unsigned map that path must name the content,
    /// or a data file could take the place of the index or of a script that came earlier.
    /// </summary>
    public bool Permits(FileItem file)
    {
        ExtractMd5SizeFromDstPath(file.FileRelPath, out string md5, out int size);
        bool namesContent = size == file.Size && md5 != "" && md5.Equals(file.Md5, StringComparison.OrdinalIgnoreCase);
        return App.IsSafeRelativePath(file.FileRelPath) && Governs(file) && (IsSigned || namesContent);
    }

    /// <summary>Reads "stem_size_md5.ext"; what is not there comes out as the empty text and 0.</summary>
    public static void ExtractMd5SizeFromDstPath(string dstPath, out string md5, out int size)
    {
        (md5, size) = ("", 0);
        if (dstPath.Split('_') is [_, .., string sizeText, string last])
        {
            md5 = last.Split('.')[0];
            _ = int.TryParse(sizeText, CultureInfo.InvariantCulture, out size);
        }
    }

    private static FileItem ReadEntry(JsonObject entry)
    {
        string path = JsonUtils.GetString(entry, "P"), md5 = JsonUtils.GetString(entry, "M");
        int size = JsonUtils.GetInt(entry, "S");
        if (size == 0 || md5 == "")
        {
            ExtractMd5SizeFromDstPath(path, out md5, out size);
            (entry["M"], entry["S"]) = (md5, size);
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
