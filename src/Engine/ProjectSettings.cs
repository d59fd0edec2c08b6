using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;

namespace Engine;

/// <summary>The built-in file "project.json": what a program tells the engine about itself before the first frame.</summary>
[Authored]
public sealed class ProjectSettings
{
    public const string FileName = "project.json";

    /// <summary>In number order.</summary>
    public string[] Layers = [.. SceneLayers.Defaults];

    /// <summary>In draw order.</summary>
    public string[] SortingLayers = [.. Graphics.SortingLayers.Defaults];
    public string[] Tags = [Camera.MainTag, .. Enumerable.Range(1, 20).Select(number => $"Tag{number}")];

    /// <summary>Null leaves what <see cref="App"/> says.</summary>
    public string? Identifier, Version;

    /// <summary>The folder that holds the program's own among the user's application data; null for no such folder.</summary>
    public string? CompanyFolder;

    /// <summary>These two are for whoever opens the window and starts the game.</summary>
    public Int2? WindowSize;
    public string? FirstScene;

    static ProjectSettings() => GameLoop.Resetting += () =>
        (SceneLayers.Names, Graphics.SortingLayers.Names) = (SceneLayers.Defaults, Graphics.SortingLayers.Defaults);

    /// <summary>Reads the file and puts it in force. Without one, or with one that is wrong, the defaults hold.</summary>
    public static ProjectSettings Load()
    {
        AssetFile? file = BuiltIn.Catalogue.Find(FileName, TextKind.KindName);
        ProjectSettings settings = file?.Attempt(bytes => file.ReadRecord<ProjectSettings>(JsonFile.Parse((byte[])bytes))) ?? new();
        SceneLayers.Names = settings.Layers;
        Graphics.SortingLayers.Names = settings.SortingLayers;
        App.Identifier = settings.Identifier ?? App.Identifier;
        App.Version = settings.Version ?? App.Version;
        App.CompanyFolder = settings.CompanyFolder ?? App.CompanyFolder;
        return settings;
    }
}
