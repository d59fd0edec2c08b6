using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;
using Velquin.ContentPacker.Art;
using Velquin.ContentPacker.Data;

namespace Velquin.ContentPacker.Authoring;

/// <summary>What one run of the packer has gathered so far.</summary>
internal sealed class Contents(Cache cache)
{
    private readonly Dictionary<string, Lazy<EngineObject>> _assets = [];
    private readonly SortedDictionary<string, BundleWriter> _bundles = new(StringComparer.Ordinal);

    public Cache Cache => cache;

    public List<Rig> Rigs { get; } = [];

    /// <summary>The asset paths of the sprites of each sheet, by the sheet's own.</summary>
    public Dictionary<string, string[]> Sheets { get; } = [];

    /// <summary>Loose files that were made in code, by path in the package.</summary>
    public List<(string Path, byte[] Content)> Files { get; } = [];

    /// <summary>Files that only the file host has, by their path there.</summary>
    public List<(string Path, byte[] Content)> HostFiles { get; } = [];

    /// <summary>The PNG file behind the blank texture that stands for a sheet.</summary>
    public Dictionary<Texture, byte[]> SheetFiles { get; } = [];

    public List<string> Templates { get; } = [];

    /// <summary>Where each template that was built is written.</summary>
    public Dictionary<AssetAddress, SourceLine> TemplateLines { get; } = [];

    public Tables Tables { get; } = new();

    public TextFolder Texts { get; } = new();

    /// <summary>What can be looked at only when everything is there, and the line that asked for it.</summary>
    public List<(SourceLine Line, Action Check)> Checks { get; } = [];

    public MistakeList Mistakes { get; } = new();

    public BundleWriter BuiltIn { get; } = new(Engine.Assets.BuiltIn.BundleName);

    /// <summary>The bundles that, like the built-in scenes, get copies of what they need from others.</summary>
    public List<BundleWriter> SelfContained { get; } = [];

    public IEnumerable<BundleWriter> Bundles => _bundles.Values;

    public BundleWriter BundleOf(string path)
    {
        string name = AssetPath.BundleOf(path);
        return _bundles.TryGetValue(name, out var bundle) ? bundle : _bundles[name] = new BundleWriter(name);
    }

    public EngineObject? Find(string path) => _assets.GetValueOrDefault(AssetPath.KeyOf(path))?.Value;

    /// <param name="make">Called when the asset is first asked for.</param>
    public void Note(string path, Func<EngineObject> make)
    {
        if (!_assets.TryAdd(AssetPath.KeyOf(path), new Lazy<EngineObject>(make)))
            throw new ContentException($"the bundle \"{AssetPath.BundleOf(path)}\" has an asset \"{AssetPath.NameOf(path)}\" already");
    }

    public void AddTemplate(string path, Action<RectTransform> build, SourceLine line)
    {
        Note(path, () => line.Run(() =>
        {
            var root = BundleOf(path).Add(AssetPath.NameOf(path), Build(AssetPath.NameOf(path), build));
            TemplateLines[AssetAddress.Of(root)!] = line;
            return root;
        }));
        Templates.Add(path);
    }

    private static SceneObject Build(string name, Action<RectTransform> build)
    {
        // While it is built the root lies in a screen, so that what is placed in it can be measured.
        var root = Catalog.NewScreen(name);
        root.SetParent(Catalog.NewScreen("Screen"), keepWorld: false);
        root.AnchorMin = default;
        root.AnchorMax = new(1);
        root.SizeDelta = default;
        build(root);
        root.SetParent(null, keepWorld: false);
        return root.Owner;
    }
}
