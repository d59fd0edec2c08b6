/// <summary>Where the mini-game build finds its packaged files. Here addresses stay as they are.</summary>
public static class WxMiniProgramStreamingAssetsHelper
{
    public const string WxMiniProgramStreamingAssets = "WxMiniProgramStreamingAssets";
    /// <summary>
    /// The slashes on both sides make it match a whole folder name, not a part of a longer one.
    /// </summary>
    public const string WxMiniProgramStreamingAssetsReplacer = $"/{WxMiniProgramStreamingAssets}/";
    public const string EngineStreamingAssets = "StreamingAssets";
    public const string EngineStreamingAssetsReplacer = $"/{EngineStreamingAssets}/";

    /// <summary>
    /// Null until Initialize has run, which is also how _initialized tells.
    /// </summary>
    public static string? _assetBundleDir { get; private set; }

    public static bool _initialized => _assetBundleDir != null;

    /// <summary>
    /// The first call fixes the folder; later calls keep it, even if the configured path has
    /// changed since.
    /// </summary>
    public static void Initialize() => _assetBundleDir ??= Path.Join(Config.AssetBundlePath, Utils.GetPlatformFolder());

    public static string FormalizeWxMiniProgramStreamingAssetsUrl(string rawUrl) => rawUrl;
}
