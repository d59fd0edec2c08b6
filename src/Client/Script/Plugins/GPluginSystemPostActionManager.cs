using System.Collections;

namespace glib;

/// <summary>Loads plugins in the background, one at a time and with a pause before each, so that the game does not stutter.</summary>
public sealed class GPluginSystemPostActionManager(GPluginSystem pluginSystem)
{
    private const float PauseSeconds = 1.33f;

    private readonly GPluginSystem _pluginSystem = pluginSystem;
    private readonly Queue<string> _queuePluginToBeLoad = [];
    private IEnumerator? _loadRoutine;

    public void AddPluginAsyncPreload(string? pluginName)
    {
        if (!string.IsNullOrEmpty(pluginName))
            _queuePluginToBeLoad.Enqueue(pluginName);
        CheckPluginLoad();
    }

    public void CheckPluginLoad()
    {
        if (_queuePluginToBeLoad.Count > 0 && _loadRoutine == null)
        {
            _loadRoutine = LoadPlugins();
            RoutineProxy.StartWithoutStop(_loadRoutine);
        }
    }

    /// <summary>A routine that empties the queue.</summary>
    public IEnumerator LoadPlugins()
    {
        do
        {
            yield return Yielders.GetWaitForSeconds(PauseSeconds);

            // As a routine of its own, a load that raises does not end this one.
            if (TakeNext() is { } id)
                yield return RoutineProxy.StartWithoutStop(_pluginSystem.LoadPlugin(id));
        }
        while (_queuePluginToBeLoad.Count > 0);
        _loadRoutine = null;
    }

    private string? TakeNext()
    {
        while (_queuePluginToBeLoad.TryDequeue(out string? id))
        {
            if (!_pluginSystem.IsPluginRunning(id))
                return id;
        }
        return null;
    }
}
