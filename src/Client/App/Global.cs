using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Pbdef;

/// <summary>The state of the process that everybody reads: the player, the addresses, the versions. Main thread only.</summary>
public static class Global
{
    public static readonly string SymVersion = "1.0";

    public static UserData userData = new();
    public static DoruvivUserData doruvivUserData = new();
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

    private static GameCanvas? mCanvas;
    private static GestureInput? mTouch;
    private static Camera? mUICamera;
    private static Camera? mUIEffectCamera;
    private static Camera? mAboveUICamera;
    private static GlobalAssets? mAssets;
    private static Transform? mMainScene;
    private static string? mVersion;
    private static string? mFullVersion;

    static Global() => GameLoop.Resetting += ResetProcess;

    public static string? AssetBundleBaseUrl { get; set; }

    public static string? CdnUrl { get; set; }

    /// <summary>The game's main camera.</summary>
    public static Camera? Camera { get; set; }

    public static GestureInput? touch => mTouch = mTouch.OrNull() ?? Camera.OrNull()?.Get<GestureInput>();

    public static GameCanvas? canvas
    {
        get => FindOnce(ref mCanvas, "GameCanvas");
        set => mCanvas = value;
    }

    public static Camera? uiCamera
    {
        get => FindOnce(ref mUICamera, "UI Camera");
        set => mUICamera = value;
    }

    public static Camera? uiEffectCamera
    {
        get => FindOnce(ref mUIEffectCamera, "UI Effect Camera");
        set => mUIEffectCamera = value;
    }

    public static Camera? aboveUICamera
    {
        get => FindOnce(ref mAboveUICamera, "GameLobby Camera/Above UI Camera");
        set => mAboveUICamera = value;
    }

    public static GlobalAssets assets => mAssets ??= new GlobalAssets();

    /// <summary>The parent of everything that stands in the lobby.</summary>
    public static Transform mainScene
    {
        get
        {
            if (mMainScene == null)
                mMainScene = NewMainScene();
            return mMainScene;
        }
    }

    public static bool isGuest => loginType == LoginPlatform.Guest;

    public static bool isWeiXin => loginType == LoginPlatform.WeChat;

    public static bool isQQ => loginType == LoginPlatform.Qq;

    public static string version => mVersion ??= Utils.IsIPhone() ? IOSNative.GetVersion() : App.Version;

    public static string fullVersion => mFullVersion ??= $"{version}.{GameSettings.Instance.versionCode}";

    public static bool HasDoruvivSdk => platform == Platform.Default;

    public static bool IsInternationalVersion => false;

    /// <summary>A built-in portrait; 1 is the first. Null until scripts have supplied some.</summary>
    public static Sprite? GetHead(int head) => assets.heads is { Length: > 0 } heads ? heads[(Math.Max(1, head) - 1) % heads.Length] : null;

    public static Sprite? GetUnionFlag(int flag) =>
        assets.unionFlags is { Length: > 0 } flags ? flags[Math.Max(0, flag) % flags.Length] : null;

    /// <summary>Forgets the player, at logout.</summary>
    public static void Reset()
    {
        userData = new UserData();
        gameStatus = GameStatus.Login;
        mCanvas = null;
    }

    /// <summary>The component of the object at that path, which is searched for only while none is known and alive.</summary>
    private static T? FindOnce<T>(ref T? known, string path) where T : Component =>
        known = known.OrNull() ?? SceneObject.Find(path)?.Get<T>();

    private static void ResetProcess()
    {
        Reset();
        mAssets = null;
        platform = Platform.Default;
        loginType = autoLoginType = LoginPlatform.None;
        CgiBaseUrl = FeedUrl = UpdateUrl = CommentUrl = AssetBundleBaseUrl = CdnUrl = mVersion = mFullVersion = null;
        IsAppStoreVerify = IsHideShareEntry = false;
        IsEnableSymCrypt = true;
        CurrentLanguage = "";
    }

    /// <summary>With its large parts, still empty, for scripts to fill and to switch.</summary>
    private static Transform NewMainScene()
    {
        Transform scene = new SceneObject("GameLobby Scene").Transform;
        foreach (string part in Utils._targetNames)
            new SceneObject(part).Transform.SetParent(scene);
        return scene;
    }
}
