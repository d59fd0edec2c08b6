using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace glib;

/// <summary>
/// Loads the script modules: at start-up the plugin lists and the common library, later plugins by id, each once and after what it
/// depends on. No load raises or waits for ever; one that fails is logged and counts as done.
/// </summary>
public sealed class GPluginSystem : IInitializable, IRoutineInitializable
{
    /// <summary>The runtime name of the module on which all plugins stand.</summary>
    public const string CommonLibName = "_IlCommonLib";

    public const string CommonLibRootClass = "CommonLibInitializer";

    private readonly GPluginConfigManager _gPluginConfigManager = new();
    private readonly GPluginRuntimeManager _gPluginRuntimeManager = new();
    private readonly GPluginSystemPostActionManager _gPluginSystemPostActionManager;

    public GPluginSystem() => _gPluginSystemPostActionManager = new GPluginSystemPostActionManager(this);

    /// <summary>True from the start of the common library's load, unless it fails; the next start-up then tries again.</summary>
    public bool HasCommonLib { get; private set; }

    public void Initialize(object? context)
    {
    }

    public IEnumerator InitializeInRoutine(object? context)
    {
        yield break;
    }

    /// <summary>A routine that waits for the hot update, reads the lists and starts the common library.</summary>
    /// <param name="context">A <see cref="GPluginSystemInitParams"/>.</param>
    public IEnumerator StartUpInRoutine(object? context)
    {
        if (context is not GPluginSystemInitParams parameters)
        {
            Log.Error("GPluginSystem Init need PluginSystemInitParams");
            yield break;
        }

        foreach (var (rawFileName, url) in parameters.ConfigUrls)
            AddConfig(rawFileName, url, FileRetrieverConstDefine.FileRetrieverType_Auto);
        yield return _gPluginConfigManager.InitializeInRoutine();
        yield return LoadCommonLib();
    }

    public void AddConfig(string rawFileName, string url, string retrieverType) =>
        _gPluginConfigManager.AddConfig(rawFileName, url, retrieverType);

    public bool DetectPluginNode(string? pluginId, [NotNullWhen(true)] out GPluginNode? node)
    {
        node = _gPluginConfigManager.FindPluginNode(pluginId);
        return node != null;
    }

    /// <summary>A routine that ends when the plugin counts as loaded, or at once when no list has it.</summary>
    public IEnumerator LoadPlugin(string pluginId) => LoadThen(pluginId, null);

    /// <summary>Loads in the background. For an id that no list has, the callback is not called.</summary>
    public void LoadPluginWithCallback(string pluginId, Action? complete) =>
        RoutineProxy.StartWithoutStop(LoadWithCallbackInRoutine(pluginId, complete));

    /// <inheritdoc cref="LoadPluginWithCallback"/>
    public void LoadPluginWithCallbackByPluginId(
        string pluginId, ParamDataBusFull? param, Action<string, ParamDataBusFull?>? completeBypluginId) =>
        RoutineProxy.StartWithoutStop(LoadWithCallbackInRoutine(pluginId, param, completeBypluginId));

    public IEnumerator LoadWithCallbackInRoutine(string pluginId, Action? onComplete)
    {
        Log.Debug("PluginLoading:" + pluginId);
        yield return LoadThen(pluginId, onComplete);
    }

    public IEnumerator LoadWithCallbackInRoutine(
        string pluginId, ParamDataBusFull? param, Action<string, ParamDataBusFull?>? onCompleteByPluginId) =>
        LoadWithCallbackInRoutine(pluginId, () => onCompleteByPluginId?.Invoke(pluginId, param));

    public void AddPluginAsyncPreload(string? pluginName) => _gPluginSystemPostActionManager.AddPluginAsyncPreload(pluginName);

    /// <summary>True also after a load that has failed; <see cref="HasPluginStarted"/> tells the two apart.</summary>
    public bool IsPluginRunning(string? pluginId) => _gPluginRuntimeManager.IsPluginRunning(pluginId);

    /// <summary>Whether the load has ended with the plugin's module in the domain and started, so that it can be used.</summary>
    public bool HasPluginStarted(string? pluginId) => _gPluginRuntimeManager.Find(pluginId) is { PluginLoaded: true, HasFailed: false };

    /// <summary>Forgets the plugin, so that the next request loads it anew. Its old code stays in the domain.</summary>
    public void UnloadPlugin(string? pluginId) => _gPluginRuntimeManager.UnloadPlugin(pluginId);

    public void UnloadAll() => _gPluginRuntimeManager.Clear();

    /// <summary>The plugin, the one that its load is waiting for, the one that that is waiting for, and so on.</summary>
    internal IEnumerable<string> AwaitedChain(string pluginId)
    {
        for (string? id = pluginId; id != null; id = _gPluginRuntimeManager.Find(id)?.Awaited)
            yield return id;
    }

    private IEnumerator LoadThen(string pluginId, Action? loaded)
    {
        if (!DetectPluginNode(pluginId, out GPluginNode? node))
        {
            Log.Error("Can not find plugin : " + pluginId);
            yield break;
        }

        yield return _gPluginRuntimeManager.LoadPlugin(node, _gPluginSystemPostActionManager);
        loaded?.Invoke();
    }

    private IEnumerator LoadCommonLib()
    {
        if (HasCommonLib)
            yield break;

        HasCommonLib = true;
        if (_gPluginConfigManager.GetMetaValue("StartUpPlugin") is { Length: > 0 } substitute)
        {
            yield return LoadPlugin(substitute);
            yield break;
        }

        var loader = new GPluginLoader();
        yield return loader.Load(CommonLibName, null);
        HasCommonLib = loader.LoadSucceed && GPluginLoader.Start(CommonLibName, CommonLibRootClass);
    }
}
