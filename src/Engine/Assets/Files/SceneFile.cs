using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>A scene that has been read and found whole enough to be built.</summary>
internal sealed class SceneFile
{
    private readonly TreeReader _tree;
    private readonly JsonElement[] _roots;
    private readonly SceneSettings _settings;

    private SceneFile(AssetFile file, JsonElement content)
    {
        _tree = new TreeReader(file, content);
        _roots = [.. content.Member("roots").Items()];
        _settings = file.ReadRecord<SceneSettings>(content.Optional("settings") ?? JsonFile.EmptyObject);
    }

    /// <summary>The built-in scene of that name; null, with a log line, when there is no such scene.</summary>
    public static AssetFile? Find(string name)
    {
        AssetFile? file = BuiltIn.Catalogue.Find(name, SceneKind.KindName);
        if (file is null)
            GameConsole.Error($"There is no scene \"{name}\" in {BuiltIn.Folder}.");

        return file;
    }

    public static SceneFile? Read(AssetFile file) => file.Attempt(content => new SceneFile(file, (JsonElement)content));

    /// <summary>Answers the roots in waking order; no hook has run yet.</summary>
    public SceneObject[] Build(LoadedScene scene)
    {
        scene.Settings = _settings;
        SceneObject[] roots = _tree.BuildScene(_roots, scene);
        _tree.FillFields();
        return roots;
    }
}
