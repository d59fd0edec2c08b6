using System.Text.Json;
using Engine.Platform;

namespace Engine.Assets;

/// <summary>The entries of one bundle, or of the built-in files, found by name. Looking up works on any thread.</summary>
internal sealed class Catalogue(string name, Origin origin, Func<string, byte[]> read, Func<string, ByteSection> open)
{
    /// <summary>The file that lists the entries.</summary>
    public const string IndexFile = "bundle.json";

    private readonly List<AssetFile> _files = [];
    private readonly Dictionary<string, List<AssetFile>> _byName = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<(string Path, AssetKind Kind), AssetFile> _onePerFile = [];

    public string Name => name;

    public Origin Origin => origin;

    public AssetFile[] Files
    {
        get
        {
            lock (_files)
                return [.. _files];
        }
    }

    public bool IsNamed(string other) => name.Equals(other, StringComparison.OrdinalIgnoreCase);

    public byte[] Read(string path) => read(path);

    public ByteSection Open(string path) => open(path);

    /// <summary>Adds the entries of an index; a wrong one is logged and left out.</summary>
    public void AddIndex(JsonElement index)
    {
        int place = 0;
        foreach (JsonElement entry in index.Member("assets").Items())
        {
            place++;
            try
            {
                string kind = entry.Member("kind").Text();
                Add(
                    entry.Member("name").Text(),
                    AssetStore.KindNamed(kind) ?? throw new InvalidDataException($"the kind \"{kind}\" is unknown"),
                    entry.Member("file").Text(),
                    entry.Optional("settings") ?? default);
            }
            catch (InvalidDataException fault)
            {
                GameConsole.Error($"{name}/{IndexFile}: entry {place}: {fault.Message}.");
            }
        }
    }

    public void Add(string assetName, AssetKind kind, string path, JsonElement settings = default)
    {
        if (!App.IsSafeRelativePath(assetName) || !App.IsSafeRelativePath(path))
            throw new InvalidDataException($"\"{assetName}\" in \"{path}\" would leave its folder");

        var file = new AssetFile(this, assetName, kind, path, settings);
        lock (_files)
        {
            _files.Add(file);
            Shared(file);
            Index(assetName, file);
            if (Path.HasExtension(assetName))
                Index(Path.ChangeExtension(assetName, null), file);
        }
    }

    /// <summary>The entry itself, or the first one for its file where the kind makes one asset of a file.</summary>
    public AssetFile Shared(AssetFile file)
    {
        lock (_files)
            return !file.Kind.IsOnePerFile || _onePerFile.TryAdd((file.Path, file.Kind), file) ? file : _onePerFile[(file.Path, file.Kind)];
    }

    /// <summary>What answers to the name: exact matches before those that lack only the extension, entries before their twins.</summary>
    public IEnumerable<AssetFile> Matches(string asked)
    {
        AssetFile[] files;
        lock (_files)
            files = _byName.TryGetValue(asked, out List<AssetFile>? named) ? [.. named.Select(Shared)] : [];

        return files.Concat(files.Select(file => file.Twin).OfType<AssetFile>());
    }

    /// <summary>The matches that may turn out to be of that type.</summary>
    public IEnumerable<AssetFile> Matches(string asked, Type type) =>
        Matches(asked).Where(file => file.Kind.AssetType.IsAssignableTo(type) || type.IsAssignableTo(file.Kind.AssetType));

    public AssetFile? Find(string asked, string kind) => Matches(asked).FirstOrDefault(file => file.Kind.Name == kind);

    public EngineObject? Load(string asked, Type type) =>
        Matches(asked, type).Select(file => file.Load()).FirstOrDefault(type.IsInstanceOfType);

    /// <summary>The entries whose asset is in memory.</summary>
    public AssetFile[] Loaded() => [.. Files.SelectMany(file => file.WithTwin()).Distinct().Where(file => file.Living is not null)];

    private void Index(string key, AssetFile file)
    {
        if (!_byName.TryGetValue(key, out List<AssetFile>? named))
            _byName[key] = named = [];

        bool isExact = key.Length == file.Address.Name.Length;
        named.Insert(isExact ? named.Count(other => other.Address.Name.Length == key.Length) : named.Count, file);
    }
}
