namespace Engine.Scene;

/// <summary>The names of the scene layers in number order. The project settings replace the ones given here.</summary>
public static class SceneLayers
{
    public const int Most = 32;

    internal static readonly string[] Defaults = ["Default", "UI", "UIEffect", "GameLayer", "Highlighting3D"];

    public static IReadOnlyList<string> Names { get; internal set; } = Defaults;

    /// <summary>-1 for an unknown name.</summary>
    public static int NumberOf(string? name)
    {
        for (int layer = 0; layer < Names.Count; layer++)
        {
            if (Names[layer] == name)
                return layer;
        }

        return -1;
    }

    /// <summary>Empty for a layer without a name.</summary>
    public static string NameOf(int layer) => layer >= 0 && layer < Names.Count ? Names[layer] : "";
}
