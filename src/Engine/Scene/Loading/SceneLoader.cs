using Engine.Assets;
using Engine.Routines;

namespace Engine.Scene;

/// <summary>Loads and unloads scenes, and knows which one new objects join.</summary>
public static class SceneLoader
{
    private static readonly List<LoadedScene> Scenes = [];
    private static readonly LoadedScene StandIn = new("");

    /// <summary>The scene that new top-level objects join: the first that is not being unloaded, else an empty stand-in.</summary>
    public static LoadedScene Active => Scenes.Find(static scene => scene.Unloading is null) ?? StandIn;

    public static IReadOnlyList<LoadedScene> Loaded => Scenes;

    public static bool FogOn
    {
        get => Active.Settings.FogOn;
        set => Active.Settings.FogOn = value;
    }

    /// <summary>Holds the objects that are kept across scenes.</summary>
    internal static LoadedScene Kept { get; } = new("Kept");

    /// <summary>
    /// Replaces all loaded scenes by the built-in one of that name, inside the call; only kept objects stay.
    /// A scene that cannot be read is logged and replaces nothing.
    /// </summary>
    public static void Load(string name)
    {
        if (SceneFile.Find(name) is { } file && SceneFile.Read(file) is { } content)
        {
            RemoveAll();
            Add(name, content);
        }
    }

    /// <summary>Reads a built-in scene in the background, then builds it in one frame beside those that are loaded.</summary>
    public static Operation LoadAdded(string name)
    {
        var operation = new Operation();
        AssetFile? file = SceneFile.Find(name);
        AssetFile.Prepare(file is null ? [] : [file], () =>
        {
            operation.Finish();
            if (file is not null && SceneFile.Read(file) is { } content)
                Add(name, content);
        });
        return operation;
    }

    /// <summary>Destroys the scene's objects at the end of the frame.</summary>
    public static Operation Unload(string name)
    {
        LoadedScene? scene = Scenes.Find(loaded => loaded.Name == name && loaded.Unloading is null)
            ?? Scenes.Find(loaded => loaded.Name == name);
        if (scene is not null)
            return scene.Unloading ??= new Operation();

        GameConsole.Warning($"The scene \"{name}\" cannot be unloaded: it is not loaded.");
        var operation = new Operation();
        MainThread.Post(operation.Finish);
        return operation;
    }

    /// <summary>The top-level objects of all scenes and the kept ones, in hierarchy order.</summary>
    internal static IEnumerable<SceneObject> AllRoots() => AllScenes().SelectMany(scene => scene.Roots);

    /// <summary>Everything that holds top-level objects, in hierarchy order.</summary>
    internal static LoadedScene[] AllScenes() => [StandIn, .. Scenes, Kept];

    /// <summary>Adds the transforms of <see cref="AllRoots"/> to a list, without allocating.</summary>
    internal static void CollectRoots(List<Transform> roots)
    {
        roots.AddRange(StandIn.RootTransforms);
        foreach (LoadedScene scene in Scenes)
            roots.AddRange(scene.RootTransforms);

        roots.AddRange(Kept.RootTransforms);
    }

    internal static void FinishUnloads()
    {
        while (Scenes.Find(static scene => scene.Unloading is not null) is { } scene)
            Remove(scene);
    }

    internal static void Reset()
    {
        do
        {
            RemoveAll();
            DestroyRoots(Kept);
        }
        while (StandIn.RootTransforms.Count > 0);
    }

    private static void Add(string name, SceneFile content)
    {
        var scene = new LoadedScene(name);
        Scenes.Add(scene);
        SceneObject.RefreshState(content.Build(scene));
    }

    private static void RemoveAll()
    {
        Scenes.ForEach(static scene => scene.Unloading ??= new Operation());
        FinishUnloads();
        DestroyRoots(StandIn);
        StandIn.Settings = new SceneSettings();
    }

    private static void Remove(LoadedScene scene)
    {
        DestroyRoots(scene);
        Scenes.Remove(scene);
        scene.Unloading?.Finish();
    }

    private static void DestroyRoots(LoadedScene scene)
    {
        // Hooks may add roots meanwhile. One that is ending already is in the hands of a caller further up.
        while (scene.RootTransforms.Find(static root => !root.Owner.IsEnding) is { } root)
            EngineObject.DestroyNow(root.Owner);
    }
}
