/*
 * Holds the client's constants and a few adjustable values. The first access runs the field
 * initialisers and then the static constructor, and UserDataKey needs KeySettings, so that access
 * also reads the settings file. TargetFrameRate starts at 30, takes the player's choice in
 * InitTargetFrameRate and returns to 30 when GameLoop resets.
 */
using System.Numerics;
using Engine;
using Engine.Platform;

/// <summary>The client's fixed values.</summary>
public static class Config
{
    private const int UsualFrameRate = 30;

    /// <summary>The preference that holds the frame rate which the player has chosen.</summary>
    public static readonly string FRAME_RATE_KEY = "FRAME_RATE_KEY";
    public static int TargetFrameRate = UsualFrameRate;
    public static readonly int LowDeviceFrameRate = 30;

    public static readonly string SyncFolder = "assets/sync/";
    public static readonly string AssetBundlePath = "AssetBundles";
    public static readonly string GameAssetsDirectory = "Assets/GameModuleRoot/";

    public static readonly Vector2 ReferenceResolution = new(1334, 750);
    public static readonly Vector2 WidestResolution = new(1334, 750);

    // Seconds.
    public static readonly float MainUITweenDuration = 0.4f;
    public static float DefaultTimeout = 10;
    public static readonly float LoadBundleConfigTimeout = 10;

    public static int InvitableFriendMaxCount = 300;
    public static int HeadCount = 10;
    public static int UnionFlagCount = 12;

    public static string UserDataKey = KeySettings.Current.UserDataKey;
    public static readonly string? Base64EncodedPublicKey;

    /// <summary>The hours by which the game's day is ahead of UTC.</summary>
    public static int TimeZone;
    public static readonly string? iOSAppId;
    public static readonly string BuglyAppId = "";

    /// <summary>
    /// The field initialisers have run by now. On a platform other than Default the body returns
    /// early, which leaves iOSAppId and Base64EncodedPublicKey null and TimeZone at 0.
    /// </summary>
    static Config()
    {
        GameLoop.Resetting += () => TargetFrameRate = UsualFrameRate;
        if (Global.platform != Platform.Default)
            return;
        iOSAppId = KeySettings.Current.AppStoreId;
        Base64EncodedPublicKey = "";
        BuglyAppId = KeySettings.Current.CrashReportAppId;
        TimeZone = 8;
    }

    public static void InitTargetFrameRate()
    {
        // 0 stands for "nothing chosen", so a missing preference keeps the current rate, while a
        // stored 60 replaces it.
        if (Preferences.Get(FRAME_RATE_KEY, 0) is not 0 and int chosen)
            TargetFrameRate = chosen;
    }
}
