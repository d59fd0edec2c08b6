using Engine.Assets;
using Engine.Scene;

/// <summary>Finds the files that <see cref="UpdateVersion"/> has downloaded.</summary>
[BuiltInOnly]
public class PluginPathControl : Component
{
    public static Dictionary<string, UpdateVersion.HttpVersionConfig> LocalPlugins = [];

    static PluginPathControl() => Engine.GameLoop.Resetting += () => LocalPlugins = [];

    /// <summary>The first file whose key holds the id, relative to the player's folder. One in a folder must be this platform's.</summary>
    public static string? GetPluginPath(string pluginID)
    {
        string platform = Utils.IsIPhone() ? "iOS" : "Android";
        foreach ((string key, UpdateVersion.HttpVersionConfig file) in LocalPlugins)
        {
            if (key.Contains(pluginID) && (string.IsNullOrWhiteSpace(file.path) || key.Contains(platform)))
                return $"{file.path}/{file.real_name}";
        }

        Debug.LogError($"Plugin {pluginID} not found");
        return null;
    }
}
