/*
 * Checks what the client concludes from the server's answer to its update check: whether it may
 * enter, and whether an announcement is new. Each test prepares the local state, logs in and calls
 * Check, which hands the server its answer and runs the loop until the checker calls back. The
 * checker is a shared instance, so its queries are read from there afterwards.
 */
using System.Text.Json.Nodes;
using Engine.Platform;
using glib;
using Pbdef;

namespace Client.Tests;

public sealed class UpdateCheckerTests : LinkTest
{
    private static GameUpdateChecker Checker => GameUpdateChecker.Instance;

    /// <summary>
    /// Version 1.2.3 with code 4 counts as 1 * 1000000 + 2 * 10000 + 3 * 100 + 4 = 1020304. A newer
    /// server version alone does not close the entrance; maintenance does.
    /// </summary>
    [Theory]
    [InlineData(1_020_304, 0, true, true)]
    [InlineData(1_020_305, 0, false, true)]
    [InlineData(1_020_304, 2, true, false)]
    public void The_answer_tells_whether_the_client_may_enter(uint version, uint maintenance, bool fits, bool open)
    {
        (App.Version, GameSettings.Instance.versionCode) = ("1.2.3", 4);
        LogIn();
        // Until an answer has come, the four queries are false, maintenance included.
        Assert.False(Checker.CanEnterGame() || Checker.IsServerMaintain() || Checker.IsVersionFulfil() || Checker.IsVersionNewest());

        Check(new() { Compatibility = version, ServerVersion = version, ServerMaintain = maintenance });

        Assert.Equal((fits, fits), (Checker.IsVersionFulfil(), Checker.IsVersionNewest()));
        Assert.Equal((open, !open), (Checker.CanEnterGame(), Checker.IsServerMaintain()));
        Assert.Equal(2, JsonNode.Parse(Checker.GetI18NConfStr())![0]!["ary"]!.AsArray().Count);
    }

    /// <summary>
    /// The announcement has id 7. A stored 7 keeps the count of 3, while 6 or an unreadable id sets
    /// it to 0.
    /// </summary>
    [Theory]
    [InlineData("7", 3)]
    [InlineData("6", 0)]
    [InlineData("x", 0)]
    public void Only_a_new_announcement_is_unread_again(string known, int count)
    {
        Preferences.Set("AnnounceReadId", known);
        Preferences.Set("AnnounceReadCount", 3);
        LogIn();

        Check(new() { AnnounceData = new() { Id = 7 } });

        Assert.Equal(("7", count), (Preferences.Get("AnnounceReadId", ""), Preferences.Get("AnnounceReadCount", -1)));
        Assert.NotNull(G.S.DataSystem.Get<AnnouncePbData>("AnnouncePbData"));
    }

    private void Check(CheckUpdateRsp answer)
    {
        bool isDone = false;
        Server.Entrance.VersionAnswer = answer;
        Checker.CheckUpdate(() => isDone = true);
        RunUntil(() => isDone);
    }
}
