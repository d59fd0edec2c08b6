using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using glib;

namespace Velquin.ContentPacker.Shipping;

/// <summary>
/// One version of the game's files. The file host gets them all, with the signed map that lists them; the package gets those that
/// ship with the program, with their list and the public key.
/// </summary>
/// <param name="isDownloaded">Tells by its path whether a file stays out of the package, and so comes with the first update.</param>
public sealed class Release(Func<string, bool> isDownloaded)
{
    private static readonly JsonSerializerOptions WithoutNulls = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    private readonly SortedDictionary<string, Entry> _files = new(StringComparer.Ordinal);

    /// <summary>Follows from the content, so that packing the same files again makes no new version.</summary>
    public string Version => Md5Of(Encoding.UTF8.GetBytes(string.Join('\n', _files.Values.Select(file => file.DownloadPath))))[..12];

    /// <param name="path">Where the client looks for the file, relative to the package.</param>
    /// <exception cref="ContentException">The path is taken, or names another file once it stands in a web address.</exception>
    public void Add(string path, byte[] content)
    {
        if (path.AsSpan().ContainsAny('#', '?') || Uri.UnescapeDataString(path) != path)
            throw new ContentException($"no client could fetch \"{path}\": a file's name must have no \"#\", \"?\" or escape such as \"%20\"");
        if (!_files.TryAdd(path, new Entry(path, content, Md5Of(content))))
            throw new ContentException($"{path} is written twice");
    }

    /// <summary>Where the host keeps a file that was added; the name changes with the content.</summary>
    public string HostPathOf(string path) => $"files/{_files[path].DownloadPath}";

    public void WritePackage(OutputFolder package, ECDsa key)
    {
        // A client takes an update of no bytes for none.
        Entry[] shipped = [.. _files.Values.Where(file => file.Content.Length == 0 || !isDownloaded(file.Path))];
        foreach (var file in shipped)
            package.Write(file.Path, file.Content);

        var entries = shipped.Select(file => new { f = file.VersionPath, s = file.Content.Length, m = file.Md5 });
        package.Write(VersionSystemConst.LOCAL_JSON_NAME, JsonSerializer.SerializeToUtf8Bytes(new { Files = entries }));
        package.Write(UpdateSettings.Current.PublicKeyFile, Encoding.ASCII.GetBytes(key.ExportSubjectPublicKeyInfoPem()));
    }

    /// <summary>Files, then the map, then the version: a host that is running never names what it does not have.</summary>
    public void WriteHost(OutputFolder host, ECDsa key)
    {
        foreach (var file in _files.Values)
            host.Write(HostPathOf(file.Path), file.Content);

        // The root is relative to the map, since nobody knows yet where it will be served.
        string version = Version, mapPath = $"maps/ver_{version}_{VersionSystemConst.PlatformShortcut}.json";
        byte[] map = JsonSerializer.SerializeToUtf8Bytes(new
        {
            Meta = new { Version = version, CdnRoot = "../files" },
            Files = _files.Values.Select(
                file => new { F = file.VersionPath, P = file.DownloadPath, M = file.Md5, S = file.Content.Length, H = file.ScriptDigest }),
        }, WithoutNulls);
        host.Write(mapPath, map);
        host.Write(mapPath + ".sig", Sign(map, key, earlier: Path.Combine(host.Folder, mapPath + ".sig")));
        host.Write("version.txt", Encoding.ASCII.GetBytes(version));
    }

    private static string Md5Of(byte[] content) => Convert.ToHexStringLower(MD5.HashData(content));

    // No two signatures are alike, so one that still holds is kept.
    private static byte[] Sign(byte[] map, ECDsa key, string earlier) =>
        File.Exists(earlier) && File.ReadAllBytes(earlier) is var signature && key.VerifyData(map, signature, HashAlgorithmName.SHA256)
            ? signature
            : key.SignData(map, HashAlgorithmName.SHA256);

    private sealed record Entry(string Path, byte[] Content, string Md5)
    {
        public string VersionPath => VersionSystemConst.ComposeStreamingAssetsFolderPath(Path);

        /// <summary>MD5 finds damage, but is too weak to tie code to a signature.</summary>
        public string? ScriptDigest =>
            VersionSystemConst.IsScriptPath(VersionPath) ? Convert.ToHexStringLower(SHA256.HashData(Content)) : null;

        /// <summary>"stem_size_md5.ext". The client finds the digest behind the last "_", so the extension must hold none.</summary>
        public string DownloadPath => Path.IndexOf('.', Path.LastIndexOfAny(['/', '_']) + 1) is var dot and >= 0
            ? Path.Insert(dot, $"_{Content.Length}_{Md5}")
            : $"{Path}_{Content.Length}_{Md5}";
    }
}
