/*
 * Receives the channel SDK's callbacks and passes them on through EventCenter. On its first frame
 * the component registers as Sdk.Listener. The login, switch and logout callbacks write their
 * flags and the user to the shared Sdk object before raising an event, so handlers find the new
 * state in place. Whether Sdk.roleInfo is set decides if a switch or logout raises OnQuickLayout
 * or a login event.
 */
using Engine;
using Engine.Platform;
using Engine.Scene;
using glib;

/// <summary>Turns the answers of the channel SDK into the events that the login and payment scripts wait for.</summary>
public sealed class QuickSDKHelper : ChannelSdkListener
{
    /// <summary>
    /// Values of Sdk.ChannelType for which onLoginFailed still clears the user but raises no event.
    /// </summary>
    private static readonly int[] ChannelsWithoutFailureEvent = [15, 32];

    private QuickSDKHelper? instance;

    public QuickSDKHelper Ins => instance = instance.OrNull() ?? new SceneObject(nameof(QuickSDKHelper)).Add<QuickSDKHelper>();

    private static ChannelSdk Sdk => ChannelSdk.Instance;

    public override void FirstFrame()
    {
        instance = this;
        Sdk.Listener = this;
    }

    public void reInit() => Sdk.ReInit();

    public override void onInitSuccess() => EventCenter.Invoke(EventNames.OnQuickInitResult, true);

    public override void onInitFailed(ChannelError error) => EventCenter.Invoke(EventNames.OnQuickInitResult, false);

    public override void onLoginSuccess(ChannelUser user)
    {
        Sdk.isInited = false;
        SetUser(user);
        EventCenter.Invoke(EventNames.OnQuickLoginSuccess, user);
    }

    public override void onSwitchAccountSuccess(ChannelUser user)
    {
        Sdk.isInited = false;
        Sdk.isCloseLogin = true;
        SetUser(user);
        // With a role present the event is OnQuickLayout and carries no user, so handlers must
        // read the user from Sdk.userInfo or the global data, which SetUser has just filled.
        if (Sdk.roleInfo != null)
            EventCenter.Invoke(EventNames.OnQuickLayout);
        else
            EventCenter.Invoke(EventNames.OnQuickLoginSuccess, user);
    }

    public override void onLoginFailed(ChannelError error)
    {
        Sdk.isInited = false;
        SetUser(null);
        if (!ChannelsWithoutFailureEvent.Contains(Sdk.ChannelType))
            EventCenter.Invoke(EventNames.OnQuickLoginFailed);
    }

    public override void onLogoutSuccess()
    {
        Debug.Log("注销账号成功");
        Sdk.isInited = true;
        SetUser(null);
        // Without a role a logout counts as a failed login. This path ignores
        // ChannelsWithoutFailureEvent and leaves isCloseLogin as it was.
        if (Sdk.roleInfo == null)
        {
            EventCenter.Invoke(EventNames.OnQuickLoginFailed);
            return;
        }

        Sdk.isCloseLogin = false;
        EventCenter.Invoke(EventNames.OnQuickLayout);
    }

    public override void onSucceed(string infos)
    {
    }

    public override void onFailed(string message)
    {
    }

    public override void onPaySuccess(ChannelPayment result)
    {
    }

    public override void onPayFailed(ChannelPayment result) => Debug.LogError($"onPayFailed {result.GameOrderId} {result.ChannelOrderId}");

    public override void onPayCancel(ChannelPayment result) => EventCenter.Invoke(EventNames.OnPayCancel, result.GameOrderId);

    public override void onExitSuccess() => Sdk.ExitGame();

    /// <summary>
    /// Keeps both copies of the user in step; null clears both.
    /// </summary>
    private static void SetUser(ChannelUser? user)
    {
        Sdk.userInfo = user;
        G.GlobalDataSystem.Set(GlobalDataSystemKeys.QuickSdkSwitchAccountAndLogin, user);
    }
}
