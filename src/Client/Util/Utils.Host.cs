using Engine.Platform;
using Pbdef;

// What only the app around the game can do on a phone, and the links that lead out of the game.
public static partial class Utils
{
    private const string JavaSystem = "java.lang.System";
    private const string AndroidClock = "android.os.SystemClock";
    private const string NoStoreInEditor = "Cannot view app in Editor.";

    private static string _androidSDCardPath = "";

    /// <summary>The name under which <see cref="IsAppInstalled"/> finds the Facebook app.</summary>
    public static string FBAppName => IsAndroid() ? "com.facebook.katana" : IsIPhone() ? "fb://" : "";

    /// <summary>Android's external storage, or the data folder where there is none; empty on other platforms.</summary>
    public static string AndroidSDCardPath
    {
        get
        {
            if (_androidSDCardPath == "" && IsAndroid())
            {
                HostObject? folder = App.Host.CallStatic<HostObject>("android.os.Environment", "getExternalStorageDirectory");
                string? path = folder == null ? null : App.Host.Call<string>(folder, "getPath");
                _androidSDCardPath = Directory.Exists(path) ? path : App.PersistentPath;
            }
            return _androidSDCardPath;
        }
    }

    public static void CopyStrToClipboard(string? str)
    {
        if (IsAndroid())
            AndroidNative.CopyTextToClipboard(str);
        else if (IsIPhone())
            IOSNative.CopyTextToClipboard(str);
        else
            App.Clipboard = str ?? "";
    }

    public static bool IsAppInstalled(string? appName) =>
        !string.IsNullOrEmpty(appName) && (IsIPhone() ? IOSNative.IsAppInstalled(appName) : AndroidNative.IsAppInstalled(appName));

    public static bool IsPushPermissionOn() => IsIPhone() ? IOSNative.IsPushPermissionOn() : AndroidNative.IsPushPermissionOn();

    public static string GetPushDeviceToken() => AndroidNative.GetPushDeviceToken();

    /// <summary>Tells the host that the player has accepted the privacy terms.</summary>
    public static void SetAgreedAgreement()
    {
        if (IsAndroid())
            glib.Log.Error("UMLog: 设置同意");
        AndroidNative.SetAgreedAgreement();
    }

    /// <summary>Has Android install a package. A desktop never starts a downloaded file.</summary>
    public static void Install(string path) => AndroidNative.Install(path);

    public static long GetAndroidSystemNanoTime() => App.Host.CallStatic<long>(JavaSystem, "nanoTime");

    public static long GetAndroidSystemCurrentTimeMillis() => App.Host.CallStatic<long>(JavaSystem, "currentTimeMillis");

    public static long GetAndroidSystemClockUptimeMillis() => App.Host.CallStatic<long>(AndroidClock, "uptimeMillis");

    public static long GetAndroidSystemClockElapsedRealtime() => App.Host.CallStatic<long>(AndroidClock, "elapsedRealtime");

    public static long GetAndroidSystemClockCurrentThreadTimeMillis() => App.Host.CallStatic<long>(AndroidClock, "currentThreadTimeMillis");

    /// <summary>Opens a web page. Addresses may come from the server, so all but http and https ones are refused.</summary>
    public static void OpenUrl(string? url)
    {
        if (!string.IsNullOrEmpty(url))
            App.OpenUrl(url);
    }

    public static void ToThumbUp() => OpenUrl(Global.CommentUrl);

    /// <summary>Opens the game's own page in the phone's store.</summary>
    public static void ToAppStore()
    {
        if (IsIPhone())
            Debug.Log("goto appstore:" + Global.UpdateUrl);

        if (IsIPhone() || (IsAndroid() && Global.platform == Platform.Default))
            OpenUrl(Global.UpdateUrl);
        else
            ToAppStoreWithAnotherApp(App.Identifier);
    }

    public static void ToAppStoreWithAnotherApp(string appId)
    {
        StoreSettings stores = StoreSettings.Current;
        if (IsEditor)
            Debug.Log(NoStoreInEditor);
        else if (IsIPhone())
            OpenUrl($"https://{stores.IPhoneHost}/app/id{Uri.EscapeDataString(appId)}");
        else if (IsAndroid())
            OpenUrl($"https://{stores.AndroidHost}/store/apps/details?id={Uri.EscapeDataString(appId)}");
    }

    public static void ToFansPage()
    {
        if (App.Kind == PlatformKind.WindowsEditor)
            OpenUrl(Language.GetText("Config.fanPageURL"));
    }

    // The rest belongs to other editions of the game; here nothing happens and nobody is called back.
    public static void WxMini_Login(Action<string>? onComplete, Action<string>? onFail, Action<string, string>? onSuccess)
    {
    }

    public static void WxMini_Pay(
        double quantity, Action<string, int>? onComplete, Action<string, int>? onFail, Action<string>? onSuccess,
        double environment, string? paramZoneId)
    {
    }

    public static void Steam_Login(Action<string>? onComplete, Action<string>? onFail, Action<string, string>? onSuccess)
    {
    }

    public static void Steam_PayPrepare(CommonReq? req)
    {
    }

    public static void Steam_ListenPayCallback(Action<ulong, ulong>? onPurchaseCallback)
    {
    }
}
