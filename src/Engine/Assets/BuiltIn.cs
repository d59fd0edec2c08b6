using Engine.Platform;

namespace Engine.Assets;

/// <summary>
/// The assets that are shipped with the program, loose in one folder. Those that its index lists have the kind and the settings
/// given there; any other file is what its extension says, or a <see cref="TextFile"/>.
/// </summary>
public static class BuiltIn
{
    /// <summary>What stands for the bundle in addresses, and the name for the <see cref="BundleWriter"/> that writes the folder.</summary>
    public const string BundleName = "builtin";

    /// <summary>Inside <see cref="App.PackagePath"/>.</summary>
    public const string FolderName = "BuiltIn";

    private static readonly Lock Scanning = new();
    private static (string Folder, Catalogue Catalogue)? _scanned;

    static BuiltIn() => GameLoop.Resetting += () => _scanned = null;

    public static string Folder => Path.Join(App.PackagePath, FolderName);

    internal static Catalogue Catalogue
    {
        get
        {
            lock (Scanning)
            {
                if (_scanned?.Folder != Folder)
                    _scanned = (Folder, Scan(Folder));

                return _scanned!.Value.Catalogue;
            }
        }
    }

    /// <summary>The asset at that path below the folder, without extension, in any case; null when there is none of that type.</summary>
    public static T? Load<T>(string path)
        where T : EngineObject => (T?)Load(path, typeof(T));

    /// <inheritdoc cref="Load{T}"/>
    public static EngineObject? Load(string path, Type type) => Catalogue.Load(path, type);

    /// <inheritdoc cref="AssetStore.Unload"/>
    public static void Unload(EngineObject? asset) => AssetStore.Unload(asset);

    private static Catalogue Scan(string folder)
    {
        var catalogue = new Catalogue(
            BundleName,
            Origin.Program,
            path => File.ReadAllBytes(App.Inside(folder, path)),
            path => ByteSection.OfFile(App.Inside(folder, path)));
        try
        {
            string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [];
            var paths = new SortedSet<string>(
                files.Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/')), StringComparer.Ordinal);
            if (paths.Remove(Catalogue.IndexFile))
                catalogue.AddIndex(JsonFile.Parse(catalogue.Read(Catalogue.IndexFile)));

            paths.ExceptWith(catalogue.Files.Select(file => file.Path));
            foreach (string path in paths)
                catalogue.Add(path, KindOf(path), path);
        }
        catch (Exception fault) when (JsonFile.IsFault(fault))
        {
            GameConsole.Error($"The built-in files in {folder} cannot be listed: {fault.Message.TrimEnd('.')}.");
        }

        return catalogue;
    }

    private static AssetKind KindOf(string path) =>
        AssetStore.Kinds.FirstOrDefault(kind => kind.Extensions.Contains(Path.GetExtension(path), StringComparer.OrdinalIgnoreCase))
        ?? AssetStore.KindNamed(TextKind.KindName)!;
}
