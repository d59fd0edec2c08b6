/*
 * Logs in twice over a test server and checks that a pushed system message appears in each
 * session. Disposing the network ends the first session, so the second must listen anew.
 */
namespace Client.Tests.Windows;

public sealed class ServerTipTests : Net.LinkTest
{
    [Fact]
    public void System_messages_show_after_every_login()
    {
        var stage = new WindowStage(Ship);
        RunUntil(() => stage.Loading.IsDone);
        GlobalScrollingTips.Instance.Initialize();

        foreach (string message in new[] { "first session", "second session" })
        {
            LogIn();
            EventCenter.Invoke(EventNames.LoginSuccess);
            // Raised twice on purpose: the message must still be reported once.
            EventCenter.Invoke(EventNames.LoginSuccess);
            Server.Game.Push(new Pbdef.SystemMessageNotify { Message = message });
            Await(() => WindowTest.Tips.Contains(message));
            Assert.Equal(1, TakeErrors(message));
            Network.Dispose();
        }
    }
}
