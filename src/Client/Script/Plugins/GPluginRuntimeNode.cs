/*
 * Carries one plugin from its list entry to a started module. GPluginRuntimeManager creates the
 * node and runs Load, which loads the dependencies in turn, then the module, and last queues the
 * preloads. Unload may come during any yield: it clears _node, and Load tests IsUnloaded before it
 * goes on to the next stage. GPluginSystem reads PluginLoaded, HasFailed and Awaited to answer
 * whether a plugin is usable and who waits for whom.
 */
using System.Collections;

namespace glib;

/// <summary>The load of one plugin: its dependencies, its module, its start, and the queueing of the plugins that follow it.</summary>
public sealed class GPluginRuntimeNode(GPluginNode node)
{
    public const string WARMUP_CLASS_PREFIX = "Warmup:";
    public const string CONF_PREFIX = "Conf:";
    public const string PLUGIN_PREFIX = "Plugin:";
    public const string PRELOAD_PLUGIN_PREFIX = "PreloadPlugin:";

    private GPluginNode? _node = node;
    private GPluginLoader? _loader;

    /// <summary>The load has come to its end, well or badly.</summary>
    public bool PluginLoaded { get; private set; }

    /// <summary>Its module could not be loaded, or raised as it started.</summary>
    internal bool HasFailed { get; private set; }

    /// <summary>The id of the plugin that this load is waiting for.</summary>
    internal string? Awaited { get; private set; }

    private bool IsUnloaded => _node == null;

    public IEnumerator Load(GPluginSystemPostActionManager postActionManager)
    {
        // The local keeps the plugin's data for this load, since Unload clears the field.
        if (_loader != null || _node is not { } plugin)
            yield break;

        try
        {
            yield return LoadDependencies(plugin);
            if (!IsUnloaded)
                yield return LoadModule(plugin);
        }
        finally
        {
            // However the load ends, those who wait for it must go on.
            PluginLoaded = !IsUnloaded;
            // Covers a load that ends inside LoadOther before its own reset; a stale id would
            // mislead the search for circles.
            Awaited = null;
        }

        if (IsUnloaded)
            yield break;

        // "PreloadPlugin:A;B" queues A and B, even when the module has failed.
        foreach (string ids in Values(plugin.PostActionList.Select(action => action.Name), PRELOAD_PLUGIN_PREFIX))
            Array.ForEach(ids.Split(';'), postActionManager.AddPluginAsyncPreload);
    }

    /// <summary>Also ends when the plugin is unloaded meanwhile.</summary>
    public IEnumerator WaitForPluginLoaded()
    {
        // Unload sets PluginLoaded to false, so without the second test waiters would never end.
        while (!PluginLoaded && !IsUnloaded)
            yield return null;
    }

    public void InitPlugin(string runtimeName, string rootClass) => HasFailed = !GPluginLoader.Start(runtimeName, rootClass);

    public void Unload()
    {
        _loader?.Unload();
        _node = null;
        _loader = null;
        PluginLoaded = false;
    }

    private IEnumerator LoadDependencies(GPluginNode plugin)
    {
        // Warmup entries match neither prefix and are left to WarmUp, which needs the module in
        // the domain.
        foreach (string? entry in plugin.DependList.Select(dependency => dependency.Name).ToArray())
        {
            if (After(CONF_PREFIX, entry) is { } table)
                yield return LoadTable(table);
            else if (After(PLUGIN_PREFIX, entry) is { } id)
                yield return LoadOther(plugin.Id, id);
        }
    }

    private static IEnumerator LoadTable(string name)
    {
        Debug.Log("Loading Conf:" + name);
        GConfDataSystem tables = G.ConfDataSystem;
        if (name == "" || tables.HasConf(name))
            yield break;

        // Only waiting for the scheme would hang a start-up that reads it after this plugin.
        if (!tables.IsConfSchemeGot())
            yield return tables.LoadSchemeConf();
        // A routine of its own, so that the table's load does not hang on this one being stopped.
        yield return RoutineProxy.StartWithoutStop(tables.LoadConfAsync(name));
    }

    private IEnumerator LoadOther(string ownId, string id)
    {
        Debug.Log("Loading Plugin Dependency:" + id);
        if (id == "" || G.PluginSystem.IsPluginRunning(id))
            yield break;

        // If A waits for B and B depends on A, the chain from A is A, B. It contains B, so B goes
        // on without A and both loads end. A plugin that names itself is caught too.
        if (G.PluginSystem.AwaitedChain(id).Contains(ownId))
        {
            Log.Error($"Plugins depend on each other in a circle: {ownId} is loaded without waiting for {id}.");
            yield break;
        }

        // Set after the check and before the wait, so that loads begun meanwhile see this link and
        // the chain stays free of circles.
        Awaited = id;
        yield return G.PluginSystem.LoadPlugin(id);
        Awaited = null;
    }

    private IEnumerator LoadModule(GPluginNode plugin)
    {
        GPluginLoader loader = new GPluginLoader();
        _loader = loader;
        // "M:C" loads module M and starts class C. Null or "M" alone ends here with HasFailed
        // still false, so a plugin without code counts as started.
        if (plugin.Runtime.RtFile?.Split(':') is not [string runtimeName, string rootClass, ..])
            yield break;

        Debug.Log("Loading Plugin:" + runtimeName);
        // Assumed until the module is in and warmed up, so that a load cut short counts as failed.
        // InitPlugin then sets the final result.
        HasFailed = true;
        yield return loader.Load(runtimeName, plugin.Runtime.RootClass);
        if (!loader.LoadSucceed)
        {
            Log.Error($"The plugin {plugin.Id} counts as loaded, but its module is missing.");
        }
        else if (!IsUnloaded)
        {
            // Before the start, so that the classes are compiled by the time the script runs.
            WarmUp(plugin);
            HasFailed = false;
            InitPlugin(runtimeName, rootClass);
        }
    }

    private static void WarmUp(GPluginNode plugin)
    {
        foreach (string classes in Values(plugin.DependList.Select(dependency => dependency.Name), WARMUP_CLASS_PREFIX))
        {
            foreach (string name in classes.Split('|'))
            {
                // "Warmup:A|B" logs A and B; a single class equals the whole value and is not
                // logged.
                if (name != classes)
                    Debug.Log("WarmupClass:" + name);
                G.HvmManager.IlDomain!.Prewarm(name);
            }
        }
    }

    private static IEnumerable<string> Values(IEnumerable<string?> entries, string prefix) =>
        entries.Select(entry => After(prefix, entry) ?? "").Where(value => value != "");

    /// <summary>
    /// Null means another prefix, while a bare "Conf:" gives the empty text, which callers skip.
    /// </summary>
    private static string? After(string prefix, string? entry) =>
        entry != null && entry.StartsWith(prefix, StringComparison.Ordinal) ? entry[prefix.Length..] : null;
}
