/*
 * Messages from the host app arrive as text at the methods marked HostMessage. Where the content
 * matters, ReadError, ReadUser or ReadPayment parses it as JSON into a record, and the abstract
 * overload then takes that record, so that a subclass decides what follows. onSuccess and onFail
 * pass their text on unparsed. Apart from these, rectifyScreen acts by itself and repeats through
 * rectifyPortraitScreen while it finds the screen upright.
 */
using System.Text.Json.Nodes;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;

namespace lorvansdk;

/// <summary>Turns each text message of the maker's SDK into a record, and hands that to the abstract method of its name.</summary>
[BuiltInOnly]
public abstract class LorvanSDKListener : Component
{
    private const float RecheckSeconds = 2;

    public abstract void onInitSuccess();

    public abstract void onInitFailed(ErrorMsg message);

    public abstract void onLoginSuccess(UserInfo userInfo);

    public abstract void onSdkInvokeSwitchAccount(UserInfo userInfo);

    public abstract void onSwitchAccountSuccess(UserInfo userInfo);

    public abstract void onSwitchAccountFail(ErrorMsg message);

    public abstract void onLoginFailed(ErrorMsg errMsg);

    public abstract void onLogoutSuccess();

    public abstract void onSucceed(string infos);

    public abstract void onFailed(string message);

    public abstract void onPaySuccess(PayResult payResult);

    public abstract void onPayFailed(PayResult payResult);

    public abstract void onPayCancel(PayResult payResult);

    public abstract void onExitSuccess();

    [HostMessage]
    public void onInitSuccess(string msg) => onInitSuccess();

    /// <summary>
    /// The argument's type picks the overload: an ErrorMsg leads to the abstract method, while a
    /// string would call this one again without end.
    /// </summary>
    [HostMessage]
    public void onInitFailed(string msg) => onInitFailed(ReadError(msg));

    [HostMessage]
    public void onLoginSuccess(string msg) => onLoginSuccess(ReadUser(msg, withBindings: true));

    /// <summary>
    /// This message is read without bindings, so isRegAccount, bindPhone and bindEmail are null in
    /// its record, even if the text holds them.
    /// </summary>
    [HostMessage]
    public void onSdkInvokeSwitchAccount(string msg) => onSdkInvokeSwitchAccount(ReadUser(msg, withBindings: false));

    [HostMessage]
    public void onSwitchAccountSuccess(string msg) => onSwitchAccountSuccess(ReadUser(msg, withBindings: true));

    [HostMessage]
    public void onSwitchAccountFail(string msg) => onSwitchAccountFail(ReadError(msg));

    [HostMessage]
    public void onLoginFailed(string msg) => onLoginFailed(ReadError(msg));

    [HostMessage]
    public void onLogoutSuccess(string msg) => onLogoutSuccess();

    [HostMessage]
    public void onPaySuccess(string msg) => onPaySuccess(ReadPayment(msg));

    [HostMessage]
    public void onPayFailed(string msg) => onPayFailed(ReadPayment(msg));

    [HostMessage]
    public void onPayCancel(string msg) => onPayCancel(ReadPayment(msg));

    [HostMessage]
    public void onExitSuccess(string msg) => onExitSuccess();

    /// <summary>
    /// The abstract partner is called onSucceed since it takes a string too: under one name both
    /// would have the same signature and not compile. The same goes for onFail and onFailed.
    /// </summary>
    [HostMessage]
    public void onSuccess(string infos) => onSucceed(infos);

    [HostMessage]
    public void onFail(string msg) => onFailed(msg);

    /// <summary>Turns the game back to landscape after the SDK's upright screens, and looks again until it has stayed so.</summary>
    [HostMessage]
    public void rectifyScreen(string msg)
    {
        // Drops a look that is still waiting, so that repeated messages do not pile up several
        // chains of them.
        CancelCalls(rectifyPortraitScreen);
        if (Screen.Orientation is ScreenOrientation.Portrait or ScreenOrientation.PortraitUpsideDown)
        {
            Screen.Orientation = ScreenOrientation.LandscapeLeft;
            // An upright screen gets another look after two seconds. Once a look finds it
            // sideways, none is scheduled and the chain ends.
            CallLater(rectifyPortraitScreen, RecheckSeconds);
        }

        // The allowed sides are narrowed to landscape before automatic turning is switched on, or
        // the device could turn the game upright again.
        Screen.RotatesToLandscapeLeft = Screen.RotatesToLandscapeRight = true;
        Screen.RotatesToPortrait = Screen.RotatesToPortraitUpsideDown = false;
        Screen.Orientation = ScreenOrientation.Automatic;
    }

    [HostMessage]
    public void rectifyPortraitScreen() => rectifyScreen("");

    private static ErrorMsg ReadError(string msg) => new() { errMsg = JsonUtils.GetString(HostText.ParseObject(msg), "msg") };

    /// <summary>
    /// UserInfo derives from ErrorMsg, so the SDK's "msg" travels along in errMsg. The flags
    /// isGuest and isRegAccount stay text, as they were sent.
    /// </summary>
    private static UserInfo ReadUser(string msg, bool withBindings)
    {
        JsonObject json = HostText.ParseObject(msg);
        return new UserInfo
        {
            uid = JsonUtils.GetString(json, "userId"),
            token = JsonUtils.GetString(json, "userToken"),
            userName = JsonUtils.GetString(json, "userName"),
            isGuest = JsonUtils.GetString(json, "isGuest"),
            errMsg = JsonUtils.GetString(json, "msg"),
            isRegAccount = withBindings ? JsonUtils.GetString(json, "isRegAccount") : null,
            bindPhone = withBindings ? JsonUtils.GetString(json, "bindPhone") : null,
            bindEmail = withBindings ? JsonUtils.GetString(json, "bindEmail") : null,
        };
    }

    private static PayResult ReadPayment(string msg)
    {
        JsonObject json = HostText.ParseObject(msg);
        return new PayResult
        {
            orderId = JsonUtils.GetString(json, "orderId"),
            cpOrderId = JsonUtils.GetString(json, "cpOrderId"),
            extraParam = JsonUtils.GetString(json, "extraParam"),
        };
    }
}
