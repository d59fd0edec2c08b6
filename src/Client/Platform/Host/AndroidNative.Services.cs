/*
 * Forwards each request to the host activity by method name, through HostActivity.Tell where no
 * answer is needed and HostActivity.Ask where one is. Neither raises: off Android or after a
 * failure Tell does nothing more, and Ask returns the fallback given here. The strings and the
 * order of the arguments are the contract with the host, so their uneven casing must stay as it
 * is.
 */
using Engine.Platform;

// Sharing, other apps, notifications, analytics and identifiers: one call each, under the name that the host knows.
public sealed partial class AndroidNative
{
    public static void ShareText(string subject, string body) => HostActivity.Tell("shareText", subject, body);

    public static void LaunchNativeShare(string url) => HostActivity.Tell("LaunchNativeShare", url);

    public static void LaunchSystemShareText(string content) => HostActivity.Tell("LaunchSystemShareText", content);

    public static void LaunchSystemShareImage(string filePath, string textDesc, int platformType) =>
        HostActivity.Tell("LaunchSystemShareImage", filePath, textDesc, platformType);

    public static void UmengShareText(string content, int platformType) => HostActivity.Tell("UmengShareText", content, platformType);

    public static void UmengShareImage(byte[] pngBytes, string textDesc, int platformType) =>
        HostActivity.Tell("UmengShareImage", pngBytes, textDesc, platformType);

    public static void CopyTextToClipboard(string? str) => HostActivity.Tell("copyTextToClipboard", str);

    /// <summary>
    /// An empty string can mean an empty clipboard, a null answer, a failed call or no Android
    /// host; callers cannot tell these apart.
    /// </summary>
    public static string GetTextFromClipboard() => HostActivity.Ask("getTextFromClipboard", "");

    public static void CallByFuncType(int funcType) => HostActivity.Tell("callByFuncType", funcType);

    public static void SetHandleAgreement(bool isAgree) => HostActivity.Tell("SetHandleAgreement", isAgree);

    public static bool GetHandleAgreement() => HostActivity.Ask("GetHandleAgreement", false);

    /// <summary>
    /// Goes through Announce rather than straight to Tell, so on Android the method name is also
    /// logged.
    /// </summary>
    public static void SetAgreedAgreement() => Announce("setAgreedAgreement");

    /// <summary>
    /// False also covers a failed call, so it does not prove that the app is absent.
    /// </summary>
    public static bool IsAppInstalled(string packageName) => HostActivity.Ask("isAppInstalled", false, packageName);

    /// <summary>
    /// Off Android this is true without any call; on Android a failed call gives false.
    /// </summary>
    public static bool JoinQQGroup(string qqGroupKey) => !Utils.IsAndroid() || HostActivity.Ask("joinQQGroup", false, qqGroupKey);

    public static void JumpToOtherApp(int platformType) => HostActivity.Tell("JumpByPlatform", platformType);

    public static void Install(string path) => HostActivity.Tell("Install", path);

    /// <summary>
    /// Reads as off when the host cannot be asked.
    /// </summary>
    public static bool IsPushPermissionOn() => HostActivity.Ask("isNotificationEnabled", false);

    public static void SetPushNotificationSetting() => HostActivity.Tell("setNotification");

    public static void OpenPushAuthUI() => HostActivity.Tell("requestPermission");

    public static string GetPushDeviceToken() => HostActivity.Ask("getPushDeviceToken", "");

    public static void ReportRegisterEvent(string mothod) => HostActivity.Tell("RegisterEvent", mothod);

    /// <summary>
    /// The host receives these seven values by position, so a new or moved parameter has to be
    /// matched on its side.
    /// </summary>
    public static void ReportPayEvent(
        string giftType, string giftName, int giftId, int num, string payChannel, bool payState, int payNum) =>
        HostActivity.Tell("PayEvent", giftType, giftName, giftId, num, payChannel, payState, payNum);

    public static void InitOaidSdk() => HostActivity.Tell("InitOaidSdk");

    /// <summary>
    /// The host's name for this call differs from the one here. As with the other text answers,
    /// empty stands for no answer.
    /// </summary>
    public static string GetOaid() => HostActivity.Ask("GetDeviceId", "");

    public static string GetImei() => HostActivity.Ask("getImei", "");

    /// <summary>
    /// Only Indonesian is recognised, under both the current code "id" and the older "in". Case is
    /// ignored, so "ID_ID" matches; null, the initial "Unknown" and any other code give Unknown.
    /// </summary>
    public static SystemLanguage GetSystemLanguage() =>
        Utils.IsAndroid() && language?.ToLowerInvariant() is "id_id" or "in_id" ? SystemLanguage.Indonesian : SystemLanguage.Unknown;

    // The rest has no effect in this edition.
    public static void RegisterNotify(string? account)
    {
    }

    public static void DisposePush()
    {
    }

    public static void SetInitRangerAppLog()
    {
    }
}
