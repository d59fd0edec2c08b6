using System.Collections;
using System.Text.Json.Nodes;
using Engine;
using Engine.Assets;
using Engine.Scene;

/// <summary>
/// The static way to bundles. Every load takes one reference of the bundle and of each dependency; <see cref="Unload"/> gives it
/// back.
/// </summary>
public static class AssetBundleManager
{
    [ForScripts]
    public static JsonNode? modules;

    private static readonly Dictionary<string, string> s_specialABConfigDic = [];
    private static AssetBundleLoader? mLoader;
    private static bool mIsInitialized;

    static AssetBundleManager() => GameLoop.Resetting += () =>
    {
        modules = null;
        mLoader = null;
        mIsInitialized = false;
        s_specialABConfigDic.Clear();
    };

    public static AssetBundleLoader loader =>
        mLoader = mLoader.OrNull() ?? SceneObject.CreateKept<AssetBundleLoader>(nameof(AssetBundleLoader));

    public static bool isInitialized => mIsInitialized;

    [ForScripts]
    public static Dictionary<string, string> SpecialABConfigDic => s_specialABConfigDic;

    /// <summary>Always false: bundles are never simulated.</summary>
    public static bool SimulateAssetBundleInEditor
    {
        get => false;
        set { }
    }

    /// <summary>Lets a bundle come from the bundle server, as the file of that name. Answers the bundle's name.</summary>
    public static string SetUrlByFileName(string fileName)
    {
        string assetBundleName = GetBundleNameByFileName(fileName);
        SetUrl(assetBundleName, fileName);
        return assetBundleName;
    }

    /// <summary>The file's name without the version behind its last "-".</summary>
    public static string GetBundleNameByFileName(string fileName) =>
        fileName.LastIndexOf('-') is >= 0 and var dash ? fileName[..dash] : fileName;

    public static IEnumerator ParseBundleConfig()
    {
        mIsInitialized = true;
        yield break;
    }

    public static bool IsCached(string assetBundleName) => loader.IsCached(assetBundleName);

    public static AssetBundleOperation Load(string assetBundleName) => loader.LoadAsync(assetBundleName, false);

    /// <inheritdoc cref="AssetBundleLoader.Load"/>
    public static Bundle? LoadSync(string assetBundleName) => loader.Load(assetBundleName, false);

    /// <inheritdoc cref="AssetBundleLoader.GetLoaded"/>
    public static Bundle? GetLoaded(string assetBundleName) => loader.GetLoaded(assetBundleName);

    public static void Unload(string assetBundleName)
    {
        // Views release what they hold while they are destroyed, and that must not bring a loader back that went before them.
        if (mLoader != null)
            mLoader.Unload(assetBundleName);
    }

    public static T? SimulateLoadAsset<T>(T? asset, string assetBundleName, string assetName) where T : EngineObject => asset;

    private static void SetUrl(string assetBundleName, string fileName) =>
        loader.SetURL(assetBundleName, $"{Global.AssetBundleBaseUrl}{Config.AssetBundlePath}/{Utils.GetPlatformFolder()}/{fileName}");
}
