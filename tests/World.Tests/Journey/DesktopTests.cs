/*
 * Plays the lobby in process while its window changes size, goes to full screen or is minimised.
 * One test compares the controls that can be reached before and after a resize; the other opens an
 * offscreen window, so that there are drawings to count, and passes desktop events to the game.
 */
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using SDL;
using Velquin.Testing;

namespace World.Tests;

/// <summary>What a player does to the window while the lobby is open.</summary>
public sealed class DesktopTests : GameTest
{
    [Theory]
    [InlineData(960, 540, false)]
    [InlineData(1024, 768, false)]
    [InlineData(1920, 1080, true)]
    [InlineData(3440, 1440, true)]
    public void After_a_resize_every_entry_can_be_reached_and_every_window_closed(int width, int height, bool fullScreen)
    {
        ReachLobby();
        Pass(1, Frame);
        // Taken before the resize as the measure for the last check: each name that can be reached
        // now must be reachable again in the new size.
        string[] entries = [.. SceneObject.FindAll<Selectable>().Select(control => control.Name).Where(name => Reachable(name) != null)];

        // With a window open, which must follow as well as those that open later.
        Click("Settings");
        Await(() => Reachable("Close") != null);
        Screen.SetSize(width, height, fullScreen);
        Step(2, Frame);
        Click("Close");
        foreach (string entry in (string[])["Heroes", "Backpack", "Chat", "Notices"])
        {
            // Waits until the entry can be reached, so a settings window that stayed open over it
            // would fail here.
            Click(entry);
            Pass(1, Frame);
            Click("Close");
        }
        Pass(1, Frame);

        Assert.Equal((width, height), (Screen.Width, Screen.Height));
        // Without a known entry an empty list would pass the next check for nothing.
        Assert.Contains("March", entries);
        Assert.DoesNotContain(entries, name => Reachable(name) is null);
    }

    [Fact]
    public void A_minimised_game_draws_nothing_keeps_its_links_and_is_there_when_the_player_comes_back()
    {
        using Window window = Window.Open("Test", 960, 540, offscreen: true);
        Launch(() => Picture.PaintsOnDemand = true);
        Click("Download");
        Enter();
        Pass(1, Frame);

        Desktop.Tell(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        (long drawn, int links) = (Picture.TimesDrawn, Links());
        World.Server.Change(Uid, data => data.PropertyInfo!.Base!.Name = "Meanwhile");
        // Stays away 60 seconds longer than the logout time, so a game that counted the absence as
        // idleness would be caught.
        Pass(GlobalConstDefine.GAME_LOGOUT_TIME + 60, 0.25);
        Assert.Equal(drawn, Picture.TimesDrawn);

        Desktop.Tell(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        AwaitWords("Meanwhile");
        Click("Heroes");
        AwaitWords("Raise Jin Yu");
        // Both servers' accepted connections are summed and must be what they were before the
        // window was minimised.
        Assert.Equal((true, links), (Picture.TimesDrawn > drawn, Links()));

        int Links() => World.Server.Game.AcceptedConnections + World.Server.Chat.AcceptedConnections;
    }
}
