using Engine;
using Engine.Platform;
using Engine.Scene;
using Pbdef;

/// <summary>The state of the process that everybody reads: the player, the addresses, the versions. Main thread only.</summary>
public static partial class Global
{
    public static readonly string SymVersion = "1.0";

    public static UserData userData = new();
    public static int MaxEnergy;
    public static GameStatus gameStatus;
    public static LoginPlatform autoLoginType;
    public static LoginPlatform loginType;
    public static Platform platform;

    /// <summary>The base address of the game's web services.</summary>
    public static string? CgiBaseUrl;
    public static string? FeedUrl;

    /// <summary>The game's page in its store.</summary>
    public static string? UpdateUrl;

    /// <summary>The page on which players rate the game.</summary>
    public static string? CommentUrl;
    public static string QQTargetUrl = "";
    public static string AndroidInviteTargetUrl = "";
    public static string IosInviteTargetUrl = "";

    /// <summary>Whether the build is under review by a store.</summary>
    public static bool IsAppStoreVerify;
    public static bool IsHideShareEntry;
    public static bool OpenCustomerServiceEntrance;
    public static bool GuestOpenWanted = true;

    /// <summary>Whether packet bodies are enciphered with <see cref="SymKey"/>.</summary>
    public static bool IsEnableSymCrypt = true;
    public static string SymKey = KeySettings.Current.SymKey;

    public static string CurrentLanguage = "";

    // PENDING(DoruvivUserData): public static DoruvivUserData doruvivUserData = new();
    // PENDING(Camera): Camera, touch, uiCamera, uiEffectCamera, aboveUICamera
    // PENDING(GameCanvas): canvas, which Reset drops
    // PENDING(GlobalAssets): assets, GetHead (null without sprites), GetUnionFlag
    private static Transform? mMainScene;
    private static string? mVersion;
    private static string? mFullVersion;

    static Global() => GameLoop.Resetting += ResetProcess;

    public static string? AssetBundleBaseUrl { get; set; }

    public static string? CdnUrl { get; set; }

    /// <summary>The parent of everything that stands in the lobby.</summary>
    public static Transform mainScene => mMainScene != null ? mMainScene : mMainScene = new SceneObject("GameLobby Scene").Transform;

    public static bool isGuest => loginType == LoginPlatform.Guest;

    public static bool isWeiXin => loginType == LoginPlatform.WeChat;

    public static bool isQQ => loginType == LoginPlatform.Qq;

    // PENDING(IOSNative): on an iPhone, IOSNative.GetVersion()
    public static string version => mVersion ??= App.Version;

    public static string fullVersion => mFullVersion ??= $"{version}.{GameSettings.Instance.versionCode}";

    public static bool HasDoruvivSdk => platform == Platform.Default;

    public static bool IsInternationalVersion => false;

    /// <summary>Forgets the player, at logout.</summary>
    public static void Reset()
    {
        userData = new UserData();
        gameStatus = GameStatus.Login;
    }

    private static void ResetProcess()
    {
        Reset();
        platform = Platform.Default;
        loginType = autoLoginType = LoginPlatform.None;
        CgiBaseUrl = FeedUrl = UpdateUrl = CommentUrl = AssetBundleBaseUrl = CdnUrl = mVersion = mFullVersion = null;
        IsAppStoreVerify = IsHideShareEntry = false;
        IsEnableSymCrypt = true;
        CurrentLanguage = "";
    }
}
