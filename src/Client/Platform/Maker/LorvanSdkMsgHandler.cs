/*
 * Receives the parsed answers from the base class, logs them, and raises an event where the game
 * has to react. Login, logout, account switches and unsuccessful payments raise one; the other
 * answers end in the log. Error texts and unparsed messages are masked before they are logged.
 */
using Engine.Platform;
using glib;

namespace lorvansdk;

/// <summary>Turns the answers of the maker's SDK into the events that the login and payment scripts wait for.</summary>
public sealed class LorvanSdkMsgHandler : LorvanSDKListener
{
    public override void onInitSuccess() => Debug.Log("onInitSuccess");

    public override void onInitFailed(ErrorMsg message) => LogFailure("onInitFailed", message);

    public override void onLoginSuccess(UserInfo userInfo)
    {
        // Phone and email are stored before the event, so that its listeners can already read them
        // from the preferences.
        Preferences.Set("userinfo_phone", userInfo.bindPhone);
        Preferences.Set("userinfo_email", userInfo.bindEmail);
        LogUser("onLoginSuccess", userInfo);
        EventCenter.Invoke(EventNames.OnLorvanSdkLoginSuccess, userInfo);
    }

    /// <summary>
    /// The event carries no account: what the SDK sent about the user goes to the log alone.
    /// </summary>
    public override void onSdkInvokeSwitchAccount(UserInfo userInfo)
    {
        LogUser("onSdkInvokeSwitchAccount", userInfo);
        EventCenter.Invoke(EventNames.OnSdkInvokeSwitchAccount);
    }

    /// <summary>To the game this is a logout: the new account enters through the login page.</summary>
    public override void onSwitchAccountSuccess(UserInfo userInfo)
    {
        LogUser("onSwitchAccountSuccess", userInfo);
        EventCenter.Invoke(EventNames.OnLorvanSdkLogoutSuccess);
    }

    public override void onSwitchAccountFail(ErrorMsg message) => LogFailure("onSwitchAccountFail", message);

    public override void onLoginFailed(ErrorMsg errMsg) => LogFailure("onLoginFailed", errMsg);

    public override void onLogoutSuccess()
    {
        Debug.Log("onLogoutSuccess");
        // The mark is cleared before the event, so a listener that looks at it finds null. A
        // successful account switch raises the same event but leaves the mark as it is.
        G.GlobalDataSystem.Set(GlobalDataSystemKeys.LorvanSdkSwitchAccountAndLogin, null);
        EventCenter.Invoke(EventNames.OnLorvanSdkLogoutSuccess);
    }

    public override void onSucceed(string infos) => Debug.Log("onSucceed " + HostText.Masked(infos));

    public override void onFailed(string message) => Debug.LogError("onFailed " + HostText.Masked(message));

    /// <summary>
    /// No event tells the scripts of a success, so code that waits for one must learn of it another
    /// way.
    /// </summary>
    public override void onPaySuccess(PayResult payResult) => Debug.Log($"onPaySuccess {payResult.cpOrderId} {payResult.orderId}");

    public override void onPayFailed(PayResult payResult)
    {
        Debug.LogError($"onPayFailed {payResult.cpOrderId} {payResult.orderId}");
        // A failed payment raises the same event as a cancelled one, with the game's own order
        // number; listeners cannot tell the two apart.
        EventCenter.Invoke(EventNames.OnPayCancel, payResult.cpOrderId);
    }

    public override void onPayCancel(PayResult payResult)
    {
        Debug.Log($"onPayCancel {payResult.cpOrderId} {payResult.orderId}");
        EventCenter.Invoke(EventNames.OnPayCancel, payResult.cpOrderId);
    }

    public override void onExitSuccess() => Debug.Log("onExitSuccess");

    /// <summary>
    /// Leaves out token, phone and email, which must stay out of the log.
    /// </summary>
    private static void LogUser(string callback, UserInfo user) =>
        Debug.Log($"{callback} uid: {user.uid} userName: {user.userName} isGuest: {user.isGuest}");

    private static void LogFailure(string callback, ErrorMsg failure) => Debug.LogError($"{callback}： {HostText.Masked(failure.errMsg)}");
}
