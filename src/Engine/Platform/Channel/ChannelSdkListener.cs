/*
 * Receives what ChannelSdk reports once a subclass is set as its Listener; all outcomes are
 * abstract, so a subclass must handle each.
 */
using Engine.Scene;

namespace Engine.Platform;

/// <summary>Takes the answers of the <see cref="ChannelSdk"/>, on the main thread.</summary>
public abstract class ChannelSdkListener : Component
{
    public abstract void onInitSuccess();

    public abstract void onInitFailed(ChannelError error);

    public abstract void onLoginSuccess(ChannelUser user);

    public abstract void onSwitchAccountSuccess(ChannelUser user);

    public abstract void onLoginFailed(ChannelError error);

    public abstract void onLogoutSuccess();

    public abstract void onSucceed(string infos);

    public abstract void onFailed(string message);

    public abstract void onPaySuccess(ChannelPayment result);

    public abstract void onPayFailed(ChannelPayment result);

    public abstract void onPayCancel(ChannelPayment result);

    /// <summary>
    /// ChannelSdk.Exit calls this instead of quitting, so the program runs on unless the
    /// implementation calls ExitGame.
    /// </summary>
    public abstract void onExitSuccess();
}
