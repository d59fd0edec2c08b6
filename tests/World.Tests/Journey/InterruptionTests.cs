/*
 * Disturbs screens that are still loading or opening: by a logout, by clicks that come too early,
 * by files that begin to load and by a leap of the clock. The tests step to a chosen moment,
 * disturb it, and then check which windows are open and which controls the pointer can reach.
 */
using Engine.Scene;
using Engine.UI;
using glib;

namespace World.Tests;

/// <summary>What an impatient player, a server or a closed lid does while a screen is still on its way.</summary>
public sealed class InterruptionTests : GameTest
{
    private static string[] OpenWindows => [.. SceneObject.FindAll<UIWin>().Where(window => window.IsOpened).Select(window => window.ID!)];

    [Fact]
    public void A_logout_in_any_frame_of_the_way_in_ends_on_the_login_page_alone_from_which_the_way_is_open()
    {
        // Each round logs out one frame later than the last, counted from the moment the player
        // has a Uid: round 3 leaves after 3 frames of 0.2, that is 0.6 seconds. The loop ends with
        // the first round that had the lobby open, so each step of the way in has been interrupted
        // once.
        bool hasArrived = false;
        for (int frames = 0; !hasArrived; frames++)
        {
            Assert.True(frames < 60, Words);

            // A new start each time, since the first way in also loads the clouds and the lobby's module.
            Launch();
            // The data folder stays between the starts, so the download is asked for in the first
            // round only.
            if (frames == 0)
                Click("Download");
            Click("Enter");
            Await(() => Uid != 0);
            Step(frames, 0.2);
            hasArrived = IsOpen(WinID.UILobbyMain);

            EventCenter.Invoke(EventNames.Logout);
            Pass(2, Frame);
            Assert.Equal([WinID.UILoginMainPage], OpenWindows);
            Assert.Equal(GameStatus.Login, Global.gameStatus);
            Enter();
        }
    }

    [Fact]
    public void The_lobby_takes_no_click_once_its_player_has_left()
    {
        ReachLobby();
        EventCenter.Invoke(EventNames.Logout);

        // The control still exists, so the next check shows that it is out of reach and not merely
        // gone.
        Assert.Contains(SceneObject.FindAll<Selectable>(), control => control.Name == "Chat");
        Assert.Null(Reachable("Chat"));
    }

    [Fact]
    public void A_window_that_is_opening_lets_no_click_through_to_the_page_below()
    {
        ReachLoginPage();
        Click("Account");
        Await(() => OpenWindows.Length == 2);
        // Checks before it steps, so the very frame in which the second window counts as open is
        // covered too.
        for (int frame = 0; frame < 10; frame++, Step(1, Frame))
            Assert.Null(Reachable("Enter"));
        Assert.NotNull(Reachable("Guest"));
    }

    [Fact]
    public void The_offer_to_repair_is_withdrawn_when_the_game_begins_to_load_the_files()
    {
        Launch();
        bool isUpdated = false;
        G.GlobalEventBridge.AddListener(EventNames.HotUpdateSucceed, _ => isUpdated = true);
        Click("Download");
        Click("Recover");
        Assert.NotNull(Reachable("Repair"));

        Await(() => isUpdated);
        Assert.Null(Reachable("Repair"));
    }

    [Fact]
    public void A_machine_that_sleeps_while_the_login_page_loads_wakes_up_to_it()
    {
        ReachLobby();
        EventCenter.Invoke(EventNames.Logout);
        // The manager already counts the window as opened while its instance is not open yet; the
        // hour must pass in just this gap.
        Await(() => UIManagerNew.Instance.IsWinOpened(WinID.UILoginMainPage));
        Assert.False(IsOpen(WinID.UILoginMainPage));

        Time.Advance(3600);
        Enter();
    }
}
