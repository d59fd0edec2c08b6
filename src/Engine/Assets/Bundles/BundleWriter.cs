using System.IO.Compression;
using System.Text.Json;
using Engine.Platform;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>
/// Puts assets together into a bundle, or into the folder of built-in files. Objects are saved only when the result is asked for, so they
/// may refer to assets that are added later, to this writer or another. The same content always gives the same bytes.
/// </summary>
/// <param name="name">What references call the bundle; <see cref="BuiltIn.BundleName"/> for the built-in files.</param>
public sealed class BundleWriter(string name)
{
    private static readonly DateTimeOffset FixedDate = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Files that are compressed already, and sounds, which can then be read where they lie.</summary>
    private static readonly string[] StoredAsTheyAre = [".png", ".jpg", ".jpeg", ".webp", ".ogg", ".mp3", ".wav"];

    private readonly List<Entry> _entries = [];
    private readonly Dictionary<AssetAddress, Entry> _copies = [];

    public string Name => name;

    /// <summary>The assets of other bundles that this one refers to; known once the result has been asked for.</summary>
    public IReadOnlyCollection<AssetAddress> References { get; private set; } = [];

    /// <summary>The bundles among <see cref="References"/>, for the <see cref="BundleManifest"/>.</summary>
    public string[] Dependencies =>
        [.. References.Select(address => address.Bundle).Except([BuiltIn.BundleName]).Order(StringComparer.Ordinal)];

    /// <summary>Adds a template (its root), data asset, material, mesh, atlas, text file or manifest, and gives it its address.</summary>
    public T Add<T>(string assetName, T asset)
        where T : EngineObject
    {
        AssetKind? kind = AssetStore.Kinds.Where(kind => kind.AssetType.IsInstanceOfType(asset))
            .MaxBy(kind => kind.AssetType == asset.GetType());
        if (kind is null)
            throw new ArgumentException($"{asset} is of no kind of asset.", nameof(asset));

        return AddEntry(assetName, kind, null, null, writer => kind.Write(asset, writer)
            ?? throw new InvalidDataException($"a {kind.Name} is added as a file, not as an object")).GiveTo(asset);
    }

    /// <summary>Adds a scene; its roots wake in this order.</summary>
    public void AddScene(string sceneName, IReadOnlyList<SceneObject> roots, SceneSettings? settings = null) =>
        AddEntry(
            sceneName, KindNamed(SceneKind.KindName), null, null, writer => new TreeWriter(writer).WriteScene(roots, settings ?? new()));

    /// <summary>Adds a ready-made file: a picture, a sound, a font, a shader, any bytes.</summary>
    /// <param name="settings">The kind's record of settings.</param>
    public AssetAddress AddFile(string assetName, string kind, byte[] content, object? settings = null) =>
        AddEntry(assetName, KindNamed(kind), null, settings, _ => content);

    /// <summary>Adds an asset that is made from the file of an earlier one, as a sprite is from the picture of its atlas.</summary>
    public AssetAddress AddPart(string assetName, string kind, AssetAddress whole, object? settings = null)
    {
        Entry entry = _entries.Find(entry => entry.Address == whole)
            ?? throw new ArgumentException($"{whole} is not in {name}.", nameof(whole));
        return AddEntry(assetName, KindNamed(kind), entry.Path, settings, null);
    }

    /// <summary>
    /// Takes a copy of every asset that this bundle needs from the others, so that it can be shown while none of them is loaded.
    /// Call it when all are complete. The copies keep their names, which must not clash.
    /// </summary>
    public void MakeSelfContained(IReadOnlyCollection<BundleWriter> others)
    {
        // A copy may refer to further assets.
        for (ToFiles(); References.Count > 0; ToFiles())
        {
            foreach (AssetAddress address in References.OrderBy(address => $"{address} {address.Kind}", StringComparer.Ordinal))
            {
                List<Entry> source = others.FirstOrDefault(other => other.Name == address.Bundle)?._entries
                    ?? throw new InvalidDataException($"{name} needs {address}, whose bundle is unknown.");
                CopyOf(source.First(entry => entry.Address == address), source);
            }
        }
    }

    /// <summary>The files with their paths, the index first, for writing them loose.</summary>
    /// <exception cref="UnsavedAssetException"/>
    public IReadOnlyList<(string Path, byte[] Content)> ToFiles()
    {
        HashSet<AssetAddress> references = [];
        List<(string, byte[])> files = [];
        foreach (Entry entry in _entries.Where(entry => entry.Content is not null))
            files.Add((entry.Path, Save(entry.Address, references, entry.Content!)));

        byte[]?[] settings = [.. _entries.Select(entry => entry.Settings is null
            ? null
            : Save(entry.Address, references, writer => writer.Bytes(() => writer.WriteFields(entry.Settings))))];
        References = [.. references.Where(address => address.Bundle != name)];
        return [(Catalogue.IndexFile, WriteIndex(settings)), .. files];
    }

    /// <summary>The bundle's file.</summary>
    /// <inheritdoc cref="ToFiles"/>
    public byte[] ToBytes()
    {
        var zip = new MemoryStream();
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create))
        {
            foreach ((string path, byte[] content) in ToFiles())
            {
                bool staysAsItIs = StoredAsTheyAre.Contains(Path.GetExtension(path), StringComparer.OrdinalIgnoreCase);
                ZipArchiveEntry entry = archive.CreateEntry(path, staysAsItIs ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = FixedDate;
                using Stream stream = entry.Open();
                stream.Write(content);
            }
        }

        return [.. Bundle.Header, .. zip.ToArray()];
    }

    private static AssetKind KindNamed(string kind) =>
        AssetStore.KindNamed(kind) ?? throw new ArgumentException($"\"{kind}\" is no kind of asset.", nameof(kind));

    private byte[] Save(AssetAddress address, HashSet<AssetAddress> references, Func<FieldWriter, byte[]> write)
    {
        var writer = new FieldWriter(address.Bundle, references)
        {
            Redirect = original => _copies.GetValueOrDefault(original)?.Address ?? original,
        };
        try
        {
            return write(writer);
        }
        catch (InvalidDataException fault)
        {
            throw new UnsavedAssetException(address, $"{writer.Place}{fault.Message}");
        }
    }

    private Entry CopyOf(Entry original, List<Entry> source)
    {
        if (_copies.TryGetValue(original.Address, out Entry? copy))
            return copy;

        Entry whole = source.First(entry => entry.Path == original.Path);
        string? path = whole == original ? null : CopyOf(whole, source).Path;
        AddEntry(original.Address.Name, KindNamed(original.Address.Kind), path, original.Settings, original.Content);
        return _copies[original.Address] = _entries[^1];
    }

    private AssetAddress AddEntry(string assetName, AssetKind kind, string? path, object? settings, Func<FieldWriter, byte[]>? content)
    {
        if (!App.IsSafeRelativePath(assetName) || (assetName.Contains('/') && name != BuiltIn.BundleName))
            throw new ArgumentException($"\"{assetName}\" cannot be the name of an asset in {name}.", nameof(assetName));

        if (_entries.Exists(entry => entry.Address.Kind == kind.Name && IsSame(entry.Address.Name, assetName)))
            throw new ArgumentException($"{name} has a {kind.Name} named \"{assetName}\" already.", nameof(assetName));

        if (path is null)
        {
            path = Path.HasExtension(assetName) ? assetName : assetName + kind.Extensions.FirstOrDefault();
            while (IsSame(path, Catalogue.IndexFile) || _entries.Exists(entry => IsSame(entry.Path, path)))
                path += "." + kind.Name;
        }

        var address = new AssetAddress(name, assetName, kind.Name);
        _entries.Add(new Entry(address, path, settings, content));
        return address;

        static bool IsSame(string one, string other) => one.Equals(other, StringComparison.OrdinalIgnoreCase);
    }

    private byte[] WriteIndex(byte[]?[] settings)
    {
        var writer = new FieldWriter(name, []);
        Utf8JsonWriter json = writer.Json;
        return writer.File(() =>
        {
            json.WriteString("name", name);
            writer.WriteMember("dependencies", Dependencies);
            json.WriteStartArray("assets");
            foreach ((Entry entry, byte[]? fields) in _entries.Zip(settings))
            {
                json.WriteStartObject();
                json.WriteString("name", entry.Address.Name);
                json.WriteString("kind", entry.Address.Kind);
                json.WriteString("file", entry.Path);
                if (fields is not null)
                {
                    json.WritePropertyName("settings");
                    json.WriteRawValue(fields);
                }

                json.WriteEndObject();
            }

            json.WriteEndArray();
        });
    }

    private sealed record Entry(AssetAddress Address, string Path, object? Settings, Func<FieldWriter, byte[]>? Content);
}
