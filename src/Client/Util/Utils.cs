using System.Globalization;
using System.Numerics;
using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Time;

/// <summary>The helpers that screens and scripts call everywhere, one file a theme. This one: platform, screen and process.</summary>
public static partial class Utils
{
    private const string SandboxMarker = "[#SandBox]";

    [ForScripts]
    public static bool IsWebGL, IsWxMiniProgram, IsWindowsStandalone, IsSteam, IsQQGame;

    /// <summary>Screens up to this ratio of width to height have the shape of a tablet.</summary>
    public static float padResolutionValue = 1.7f;

    private static float? mainSceneScaleCache;
    private static bool? resolutionFlag;

    static Utils() => GameLoop.Resetting += () =>
    {
        mainSceneScaleCache = null;
        resolutionFlag = null;
        _androidSDCardPath = "";
    };

    public static bool IsEditor => App.Kind is PlatformKind.WindowsEditor or PlatformKind.MacOSEditor;

    private static float ScreenRatio => (float)Screen.Width / Screen.Height;

    public static bool IsAndroid() => App.Kind == PlatformKind.Android;

    public static bool IsIPhone() => App.Kind == PlatformKind.IPhone;

    public static bool IsWebGLPlayer() => App.Kind == PlatformKind.Web;

    /// <summary>The name of the folder that holds a platform's bundles.</summary>
    public static string GetPlatform(PlatformKind platform) => platform switch
    {
        PlatformKind.IPhone or PlatformKind.MacOSEditor => "iOS",
        PlatformKind.MacOS => "StandaloneOSX",
        PlatformKind.Windows => "StandaloneWindows",
        PlatformKind.Linux => "StandaloneLinux",
        PlatformKind.Web => "WebGL",
        _ => "Android",
    };

    public static string GetPlatformFolder() => GetPlatform(App.Kind);

    /// <summary>The package's folder in the form that the platform's loaders take.</summary>
    public static string GetStreamingAssetsURL() => IsEditor || IsIPhone() ? App.PackageUrl : App.PackagePath;

    public static string GetStreamingAssetsPath() => App.PackagePath;

    /// <summary>Puts the build's sandbox name, between prefix and postfix, in the place of "[#SandBox]"; without one, nothing.</summary>
    public static string ComposeSandboxUrl(string srcUrl, string? prefix, string? postfix) => srcUrl.Replace(
        SandboxMarker, GameSettings.Instance.SandBox is { Length: > 0 } name ? prefix + name.ToLowerInvariant() + postfix : "");

    /// <summary>Where a picture of the change log lies on the content delivery network.</summary>
    public static string GetCdmImageUrl(string imageName) => "img/changeLog/" + imageName;

    /// <summary>What the main scene shrinks by to fit a tablet. Worked out once.</summary>
    public static float GetMainSceneScale() => mainSceneScaleCache ??= HasTabletShape() ? ScreenRatio / 2.1653333f * 1.2173913f : 1;

    /// <summary>Whether the screen is a tablet's. The answer stays until <see cref="ClearPadFlag"/>.</summary>
    public static bool IsPadResolution() => resolutionFlag ??= HasTabletShape();

    public static void ClearPadFlag() => resolutionFlag = null;

    public static Vector2 GetResolution() => new(Screen.Width, Screen.Height);

    /// <summary>Sets the frame rate and remembers it for the next start; 0 does nothing.</summary>
    public static void SetTagetFrameRate(int frameRate)
    {
        if (frameRate == 0)
            return;
        GameClock.TargetFrameRate = frameRate;
        Preferences.Set(Config.FRAME_RATE_KEY, frameRate);
        Debug.Log("set success。。。" + frameRate);
    }

    /// <inheritdoc cref="FileEx.EnsureDirectoryExist"/>
    public static void CheckDirectory(string? path) => FileEx.EnsureDirectoryExist(path);

    public static int GetLastLoginUIDFromCache() =>
        int.TryParse(Preferences.Get(PrefsKeys.UID, "0"), CultureInfo.InvariantCulture, out int uid) ? uid : 0;

    /// <summary>The lines of the built-in list of account names.</summary>
    public static string[] GetRandomAccount() =>
        (BuiltIn.Load<TextFile>("account") ?? throw new FileNotFoundException("There is no built-in text \"account\".")).Text.Split("\r\n");

    /// <summary>Starts the in-game console.</summary>
    public static void InitSRDebug() => GameConsole.IsShown = true;

    /// <summary>Has no effect.</summary>
    [ForScripts]
    public static void CheckInternet() => _ = App.Reachability;

    public static void QuitGame()
    {
        // An iPhone app may not end itself, so the player is taken to the login page instead.
        if (Global.HasDoruvivSdk && IsIPhone())
            EventCenter.Invoke(EventNames.Logout);
        else if (GameSettings.Instance.IsQuickEnv)
            ChannelSdk.Instance.Exit();
        else
            GameLoop.Quit();
    }

    private static bool HasTabletShape() => IsIPhone()
        ? Device.Model.StartsWith("ipa", StringComparison.OrdinalIgnoreCase)
        : (IsAndroid() || IsEditor) && ScreenRatio <= padResolutionValue;
}
