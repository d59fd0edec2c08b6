using System.Collections;

namespace glib;

/// <summary>The plugins that are loading or loaded, by id. It sees to it that each is loaded once.</summary>
public sealed class GPluginRuntimeManager
{
    private readonly Dictionary<string, GPluginRuntimeNode> _dicRuntimeNodes = [];

    /// <summary>A routine that loads the plugin, or waits for the load that has begun already.</summary>
    public IEnumerator LoadPlugin(GPluginNode? pluginNode, GPluginSystemPostActionManager postActionManager)
    {
        if (pluginNode == null)
        {
            Log.Debug("LoadPlugin failed, may be already loaded or config is null");
        }
        else if (Find(pluginNode.Id) is { } begun)
        {
            yield return begun.WaitForPluginLoaded();
        }
        else
        {
            // The load is a routine of its own: others may wait for it after the first who asked has been stopped.
            GPluginRuntimeNode node = _dicRuntimeNodes[pluginNode.Id] = new GPluginRuntimeNode(pluginNode);
            yield return RoutineProxy.StartWithoutStop(node.Load(postActionManager));
        }
    }

    public bool IsPluginRunning(string? pluginId) => Find(pluginId) is { PluginLoaded: true };

    public void UnloadPlugin(string? pluginId)
    {
        if (!string.IsNullOrEmpty(pluginId) && _dicRuntimeNodes.Remove(pluginId, out GPluginRuntimeNode? node))
            node.Unload();
        else
            Log.Debug("UnloadPlugin failed, may be not loaded or config is null");
    }

    public void Clear()
    {
        foreach (GPluginRuntimeNode node in _dicRuntimeNodes.Values)
            node.Unload();
        _dicRuntimeNodes.Clear();
    }

    internal GPluginRuntimeNode? Find(string? pluginId) => pluginId == null ? null : _dicRuntimeNodes.GetValueOrDefault(pluginId);
}
