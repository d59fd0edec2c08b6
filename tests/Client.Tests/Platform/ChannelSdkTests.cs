/*
 * Sets the game up for the channel platform and calls the SDK's listener directly to see which
 * events the game raises. The constructor selects the platform, makes Native, lets one frame run
 * and starts listening, so the tests find ChannelSdk.Instance.Listener in place. Another test
 * quits the game on the same platform.
 */
using Engine;
using Engine.Platform;
using glib;

namespace Client.Tests;

/// <summary>A build that is published through the channel SDK.</summary>
public sealed class ChannelSdkTests : HostTest
{
    public ChannelSdkTests()
    {
        GameSettings.Instance.TargetPlatform = Platform.Quick;
        Make<Native>();
        Step();
        Listen("OnQuickLoginSuccess", "OnQuickLoginFailed", "OnQuickLayout");
    }

    private static ChannelSdkListener Listener => ChannelSdk.Instance.Listener!;

    private static object? StoredUser => G.GlobalDataSystem.Get("QuickSdkSwitchAccountAndLogin");

    [Theory]
    [InlineData(false, "OnQuickLoginSuccess Engine.Platform.ChannelUser", "OnQuickLoginFailed")]
    [InlineData(true, "OnQuickLayout", "OnQuickLayout")]
    public void A_change_of_account_leaves_the_game_only_when_a_role_is_in_play(bool inPlay, string onSwitch, string onLogout)
    {
        var user = new ChannelUser();
        ChannelSdk.Instance.roleInfo = inPlay ? new ChannelRole() : null;

        Listener.onSwitchAccountSuccess(user);
        Assert.Same(user, StoredUser);
        Listener.onLogoutSuccess();

        // With a role in play both calls raise OnQuickLayout; without one the switch is reported
        // as a login and the logout as a failed login. The switch stores the user either way, and
        // the logout clears it again.
        Assert.Equal([onSwitch, onLogout], Heard);
        Assert.Equal((null, !inPlay), (StoredUser, ChannelSdk.Instance.isCloseLogin));
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(15, 0)]
    [InlineData(32, 0)]
    public void Two_channels_raise_nothing_when_a_login_fails(int channel, int events)
    {
        ChannelSdk.Instance.ChannelType = channel;
        Listener.onLoginFailed(new ChannelError("no"));
        Assert.Equal(events, Heard.Count);
    }

    [Fact]
    public void The_player_can_leave_through_the_channel()
    {
        Utils.QuitGame();
        Assert.True(GameLoop.IsQuitting);
    }
}
