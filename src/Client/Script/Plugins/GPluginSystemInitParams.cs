namespace glib;

/// <summary>What <see cref="GPluginSystem.StartUpInRoutine"/> needs to know.</summary>
public sealed class GPluginSystemInitParams
{
    /// <summary>The plugin lists: each one's file name and its version path.</summary>
    public List<KeyValuePair<string, string>> ConfigUrls = [];
}
