using System.Collections;
using System.Text;
using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;

namespace glib;

/// <summary>
/// Loads one enciphered bundle before the hot update knows where files lie: from the downloaded copy that an earlier start has
/// remembered, else from the package.
/// </summary>
public sealed class GRawVersionBundleLoader(string bundlePath)
{
    public const string LOCAL_PATH_PREFIX = "_local_path_";

    public string unpackFilePath = "";
    public bool unpacked;

    private readonly string _bundlePath = bundlePath.ToLowerInvariant();

    public Bundle? LoadedAssetBundle { get; private set; }

    public static string ComposePackageBundlePath(string bundlePath) => $"{Utils.GetStreamingAssetsURL()}/{RelativePathOf(bundlePath)}";

    public static string LoadBundlePathFromPref(string bundlePath) => Preferences.Get(KeyOf(bundlePath), "");

    /// <summary>Remembers for the next start where the bundle's downloaded copy lies, or that there is none.</summary>
    public static void StoreBundlePathToPref(string bundlePath)
    {
        string versionPath = VersionSystemConst.ComposeStreamingAssetsFolderPath(RelativePathOf(bundlePath.ToLowerInvariant()));
        string? realPath = G.VersionSystem.GetRealFilePath(versionPath);
        bool isDownloaded = !string.IsNullOrEmpty(realPath) && realPath != versionPath
            && !realPath.StartsWith(Utils.GetStreamingAssetsURL(), StringComparison.Ordinal);
        Preferences.Set(KeyOf(bundlePath), isDownloaded ? realPath! : "");
        Debug.Log("GRawVersionBundleLoader:set bundlePath to" + (isDownloaded ? ":" + realPath : " null"));
    }

    public static void LoadRawVersionRes(string bundleName, string resName, Action<GRawVersionBundleLoader, SceneObject?>? onComplete) =>
        RoutineProxy.StartWithoutStop(LoadRawVersionResInRoutine(bundleName, resName, onComplete));

    /// <summary>Calls back with the loader and a copy of the template; with no copy when the load has failed.</summary>
    public static IEnumerator LoadRawVersionResInRoutine(
        string bundleName, string resName, Action<GRawVersionBundleLoader, SceneObject?>? onComplete)
    {
        var loader = new GRawVersionBundleLoader(bundleName);
        yield return loader.Load();
        SceneObject? instance = loader.InstantiateTemplate(resName);
        StoreBundlePathToPref(bundleName);
        onComplete?.Invoke(loader, instance);
    }

    public IEnumerator Load()
    {
        string packagePath = ComposePackageBundlePath(_bundlePath);
        yield return LoadFrom(LoadBundlePathFromPref(_bundlePath) is { Length: > 0 } remembered ? remembered : packagePath);
        if (LoadedAssetBundle != null)
            yield break;

        Log.Error("GRawVersionBundleLoader: Can not load from pref, try load by default");
        yield return LoadFrom(packagePath);
        if (LoadedAssetBundle == null)
            Log.Error("GRawVersionBundleLoader: Load Failed!");
    }

    public SceneObject? LoadSceneObject(string assetName) => LoadedAssetBundle?.Load<SceneObject>(assetName);

    public SceneObject? InstantiateTemplate(string templateName) =>
        LoadSceneObject(templateName) is { } template ? EngineObject.Copy(template) : null;

    /// <summary>Unloads the bundle with every asset loaded from it.</summary>
    public void Destroy()
    {
        LoadedAssetBundle?.Unload(withObjects: true);
        LoadedAssetBundle = null;
    }

    private static string RelativePathOf(string bundlePath) => $"{Config.AssetBundlePath}/{Utils.GetPlatformFolder()}/{bundlePath}";

    private static string KeyOf(string bundlePath) => LOCAL_PATH_PREFIX + bundlePath.ToLowerInvariant();

    private IEnumerator LoadFrom(string path)
    {
        var plainPath = new StringBuilder();
        yield return AssetBundleHelper.ProcessAbToPath(_bundlePath, path, plainPath);
        if (plainPath.Length == 0)
            yield break;

        unpackFilePath = plainPath.ToString();
        unpacked = true;
        LoadedAssetBundle = Bundle.FromFile(unpackFilePath, Origin.Publisher, _bundlePath);
        AssetBundleHelper.DeleteTempFile(unpackFilePath);
    }
}
