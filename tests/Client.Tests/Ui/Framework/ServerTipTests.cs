/*
 * Checks which tips the player sees when the server sends a system message, reports an error code
 * or does not answer a login. The constructor waits for the assets and then for the scrolling bar,
 * since the tests read their results from WindowTest.Tips.
 */
using glib;
using Pbdef;
using Velquin.Server;

namespace Client.Tests;

/// <summary>What the player is told of the server's words and of its silence.</summary>
public sealed class ServerTipTests : LinkTest
{
    private const string CannotLogIn = "无法登陆服务器，请退出重试！";

    public ServerTipTests()
    {
        var stage = new WindowStage();
        RunUntil(() => stage.Loading.IsDone);
        GlobalScrollingTips.Instance.Initialize();
        RunUntil(() => Engine.Scene.SceneObject.FindFirst<UIGlobalScrollingTips>() != null);
    }

    [Fact]
    public void System_messages_show_after_every_login()
    {
        foreach (string message in new[] { "first session", "second session" })
        {
            LogIn();
            EventCenter.Invoke(EventNames.LoginSuccess);
            // The second event for the same login must not lead to a second tip, which the Single
            // check below would catch.
            EventCenter.Invoke(EventNames.LoginSuccess);
            Server.Game.Push(new SystemMessageNotify { Message = message });
            Await(() => WindowTest.Tips.Contains(message));
            Assert.Single(WindowTest.Tips, message);
            // Ending the connection makes the next round a new login, so listeners have to work
            // again after it.
            Network.Dispose();
        }
    }

    [Fact]
    public void A_relogin_without_a_stored_login_tells_the_player()
    {
        LogIn();
        // With nothing stored there is nothing to repeat, so the tip appears and only the first
        // LoginReq reaches the server.
        G.GlobalDataSystem.Set(GNetworkManager.LastLoginKey, null);

        DropAndReconnect();

        RunUntil(() => WindowTest.Tips.Contains(CannotLogIn));
        Assert.Single(Calls<LoginReq>());
    }

    [Fact]
    public void Five_unanswered_relogins_repeat_the_login_and_the_sixth_tells_the_player()
    {
        LogIn();
        ExpectNoAnswers();
        Server.Game.Faults = new LinkFaults { Silent = true };

        // All six time out after the last reconnect, which is where the count begins.
        for (int i = 0; i < 6; i++)
            DropAndReconnect();
        RunUntil(() => WindowTest.Tips.Contains(CannotLogIn));

        // One login by the test plus five repeats; the sixth timeout sends nothing and shows the
        // tip instead.
        Assert.Equal(1 + 5, Logged.Count(entry => entry.Text.Contains("SendMsg:(LoginReq)")));
    }

    [Theory]
    [InlineData((int)ErrorCode.EBackpackItemInsufficient, "Shop", "Not enough gold", "Shop/ErrorCode:1002016")]
    [InlineData(12345, "", "Bad network(12345)", "ErrorCode:12345")]
    [InlineData(8_000_002, "Shop", "Storage failed", "8000002---error")]
    public void An_error_code_is_shown_and_logged_once(int code, string prefix, string tip, string line)
    {
        Translate(
            "E.EBackpackItemInsufficient = Not enough {0}", "E.EMysqlRecordNotFound = Storage failed",
            "Common.badNetworks0 = Bad network", "Common.badNetworks1 = Bad network", "Common.badNetworks2 = Bad network");

        // The list holds only code + 1, so it does not name this code. Both calls together may
        // give just one tip and one logged line.
        ErrorCodeHelper.ProcessErrorCodeGenerallyOn(code, [code + 1], prefix, "gold");
        ErrorCodeHelper.ProcessErrorCodeGenerally(code, prefix, "gold");
        Step();

        Assert.Equal([tip], WindowTest.Tips);
        Assert.Equal(line, ExpectError().Text);
    }
}
