/*
 * Passes most requests on to AndroidNative without checking the device, and adds a lasting device
 * identifier and the sharing of screenshots. The identifier is found at its first reading, from
 * the Android host or else from the preferences, and stays in a static field until the game loop
 * resets. A screenshot is read at the end of a frame, encoded as PNG and handed to
 * UmengShareImage, in routines that run one after the other. The remaining methods return empty
 * texts or do nothing.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Engine.Graphics;
using Engine.Platform;

/// <summary>What the game and its scripts ask of the device, whichever it is.</summary>
public static class NativeInterface
{
    private const string IdentifierKey = PrefsKeys.DeviceUniqueIdentifierKey;
    private const string DeviceUuidUtil = "com.orvalis.base.utils.DeviceUuidUtil";

    /// <summary>
    /// Null until the first successful reading. When FindIdentifier raises, it stays null, and the
    /// next reading tries again.
    /// </summary>
    private static string? _deviceUniqueIdentifier;

    /// <summary>
    /// After a reset the next reading asks the host or the preferences again, instead of using the
    /// value of the previous run.
    /// </summary>
    static NativeInterface() => GameLoop.Resetting += () => _deviceUniqueIdentifier = null;

    /// <summary>
    /// The host's identifier of the device, else one that is made once and kept. It opens the guest account, so it is never logged,
    /// and a failing host raises rather than leading the player into another account.
    /// </summary>
    public static string deviceUniqueIdentifier => _deviceUniqueIdentifier ??= FindIdentifier();

    public static SystemLanguage GetSystemLanguage() => AndroidNative.GetSystemLanguage();

    /// <summary>
    /// Outside the quick environment the call is dropped silently.
    /// </summary>
    public static void CallByFuncType(int funcType)
    {
        if (GameSettings.Instance.IsQuickEnv)
            AndroidNative.CallByFuncType(funcType);
    }

    public static void LaunchNativeShare(string url) => AndroidNative.LaunchNativeShare(url);

    public static void LaunchSystemShareText(string content) => AndroidNative.LaunchSystemShareText(content);

    public static void LaunchSystemShareImage(string filePath, string textDesc, int platformType) =>
        AndroidNative.LaunchSystemShareImage(filePath, textDesc, platformType);

    public static void UmengShareImage(byte[] pngBytes, string textDesc, int platformType) =>
        AndroidNative.UmengShareImage(pngBytes, textDesc, platformType);

    public static void SetHandleAgreement(bool isAgree) => AndroidNative.SetHandleAgreement(isAgree);

    public static bool GetHandleAgreement() => AndroidNative.GetHandleAgreement();

    public static bool JoinQQGroup(string qqGroupKey) => AndroidNative.JoinQQGroup(qqGroupKey);

    public static void JumpToOtherApp(int platformType) => AndroidNative.JumpToOtherApp(platformType);

    public static void SetInitRangerAppLog() => AndroidNative.SetInitRangerAppLog();

    public static bool CheckNecessaryPermisson() => AndroidNative.CheckNecessaryPermisson();

    public static void RequestNecessaryPermisson() => AndroidNative.RequestNecessaryPermisson();

    public static void ReportRegisterEvent(string mothod) => AndroidNative.ReportRegisterEvent(mothod);

    public static string GetOaid() => AndroidNative.GetOaid();

    public static string GetImei() => AndroidNative.GetImei();

    public static void InitOaidSdk() => AndroidNative.InitOaidSdk();

    /// <summary>
    /// The type travels as text in the invariant culture, so that its form does not depend on the
    /// device's language.
    /// </summary>
    public static void PayEvent(uint giftType, string giftName, uint giftId, int num, string payChannel, bool paySuccess, uint payNum) =>
        AndroidNative.ReportPayEvent(
            giftType.ToString(CultureInfo.InvariantCulture), giftName, (int)giftId, num, payChannel, paySuccess, (int)payNum);

    /// <summary>
    /// Only starts the routine: the picture is taken later, at the end of a frame, so whatever is
    /// on the screen by then is what gets shared.
    /// </summary>
    public static void CaptureFullScreenImageAndCallSystemShare(string textDesc, int platformType) =>
        RoutineProxy.StartWithoutStop(DoCaptureFullScreenImageAndCallSystemShare(textDesc, platformType));

    public static IEnumerator DoCaptureFullScreenImageAndCallSystemShare(string textDesc, int platformType)
    {
        // An iterator can have no out parameter, so the callback carries the picture out of the
        // nested routine into this variable.
        Texture? picture = null;
        yield return GetCapterScreenTexture(captured => picture = captured);
        yield return DoShareTextureBySystemShare(picture, textDesc, platformType);
        // This routine owns the picture. It may go only now, after the sharing routine has encoded
        // it into bytes of its own.
        EngineObject.Destroy(picture);
    }

    /// <summary>Hands over this frame's finished picture, which is the receiver's to destroy.</summary>
    public static IEnumerator GetCapterScreenTexture(Action<Texture>? completeCallBack)
    {
        // The frame must be completely drawn before its pixels are read, or the picture would be
        // unfinished.
        yield return Yielders.EndOfFrame;
        var picture = new Texture(Screen.Width, Screen.Height);
        picture.ReadPixels(new Rect(0, 0, picture.Width, picture.Height));
        picture.Apply();
        completeCallBack?.Invoke(picture);
    }

    /// <summary>
    /// The texture stays the caller's: unlike the full-screen capture, nothing here destroys it. It
    /// must live until the routine has encoded it.
    /// </summary>
    public static void ShareTextureBySystemShare(Texture? tex, string textDesc, int platformType) =>
        RoutineProxy.StartWithoutStop(DoShareTextureBySystemShare(tex, textDesc, platformType));

    /// <summary>
    /// A null texture shares nothing and raises nothing. As in any iterator, the body runs when the
    /// routine is stepped, not when this method is called.
    /// </summary>
    public static IEnumerator DoShareTextureBySystemShare(Texture? tex, string textDesc, int platformType)
    {
        if (tex != null)
            UmengShareImage(tex.EncodePng(), textDesc, platformType);
        yield break;
    }

    // This edition has no advertising identifiers of an iPhone, no carrier's name and no push registration.
    public static string getIdfa() => "";

    public static string getIdfv() => "";

    public static string GetNetworkOperatorName() => "";

    public static void RegisterNotify()
    {
    }

    public static void DisposePush()
    {
    }

    /// <summary>
    /// Only Android has a host to ask. An empty answer leads to the game's own identifier, whereas
    /// an exception passes through to the reader of the property. The log names the source, not the
    /// value.
    /// </summary>
    private static string FindIdentifier()
    {
        string? ofHost = Utils.IsAndroid() ? App.Host.CallStatic<string>(DeviceUuidUtil, "getDeviceUuid", HostActivity.Current) : null;
        Debug.Log("[deviceUniqueIdentifier] " + (string.IsNullOrEmpty(ofHost) ? "the game's own" : "the host's"));
        return string.IsNullOrEmpty(ofHost) ? GenDeviceUniqueIdentifier() : ofHost;
    }

    private static string GenDeviceUniqueIdentifier()
    {
        // A kept identifier wins, so a new one is made only when the preferences hold none or an
        // empty one.
        if (Preferences.Get(IdentifierKey, "") is { Length: > 0 } kept)
            return kept;

        // The 16 bytes of a Guid give 24 Base64 characters, the last two of them padding. Without
        // the padding 22 are left, and each plus sign removed shortens the text further, so its
        // length is not fixed.
        string made = Convert.ToBase64String(Guid.NewGuid().ToByteArray()).Replace("=", "").Replace("+", "");
        Preferences.Set(IdentifierKey, made);
        // Saved at once, since an identifier lost in a crash would be replaced by a different one
        // at the next start.
        Preferences.Save();
        return made;
    }
}
