namespace glib;

/// <summary>Version paths: the names under which the hot update knows the files of the package and the built-in ones.</summary>
public static class VersionSystemConst
{
    public const string Root = "hres";
    public const string StreamingAssetsFolder = "sa";
    public const string ResourcesFolder = "rs";
    public const string StreamingAssetsFolderFullPrefix = $"{Root}/{StreamingAssetsFolder}/";
    public const string ResourcesFolderFullPrefix = $"{Root}/{ResourcesFolder}/";

    /// <summary>The name of the package's file list, and of the list of downloaded files.</summary>
    public const string LOCAL_JSON_NAME = "lc.json";

    /// <summary>What the version server calls this platform.</summary>
    public const string PlatformShortcut = "a";

    internal const string BundlesPrefix = StreamingAssetsFolderFullPrefix + "AssetBundles/";
    internal const string ServerTable = StreamingAssetsFolderFullPrefix + "PBDatas/SERVER_CONF.pbdata";

    public static string ComposeStreamingAssetsFolderPath(string relativePath) => StreamingAssetsFolderFullPrefix + relativePath;

    public static string ComposeResourceFolderPath(string relativePath) => ResourcesFolderFullPrefix + relativePath;

    public static bool IsStreamingAssetsPath(string path) => path.StartsWith(StreamingAssetsFolderFullPrefix, StringComparison.Ordinal);

    /// <summary>Whether the file is a script module or the plugin list, and so decides what code runs.</summary>
    public static bool IsScriptPath(string path) => path == StreamingAssetsFolderFullPrefix + "plugins.xml"
        || path.StartsWith(StreamingAssetsFolderFullPrefix + "Runtimes/", StringComparison.Ordinal);

    public static bool IsResourcesFolderPath(string path) => path.StartsWith(ResourcesFolderFullPrefix, StringComparison.Ordinal);
}
