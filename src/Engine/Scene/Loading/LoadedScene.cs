using Engine.Routines;

namespace Engine.Scene;

/// <summary>A scene in memory: its top-level objects and its settings.</summary>
public sealed class LoadedScene
{
    internal LoadedScene(string name) => Name = name;

    public string Name { get; }

    /// <summary>A new list of the top-level objects, in their order.</summary>
    public IReadOnlyList<SceneObject> Roots => RootTransforms.ConvertAll(root => root.Owner);

    public SceneSettings Settings { get; internal set; } = new();

    internal List<Transform> RootTransforms { get; } = [];

    /// <summary>Set from the call that unloads the scene on.</summary>
    internal Operation? Unloading { get; set; }

    public override string ToString() => Name;
}
