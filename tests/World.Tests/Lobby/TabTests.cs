/*
 * Checks how the windows behind the lobby's tabs share the screen with the dungeon and with what
 * they leave behind. Windows are opened by click, by link or directly, and the scene is then
 * looked at frame by frame, since the faults sought may last a single frame.
 */
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace World.Tests;

/// <summary>The windows of the lobby's tabs, and what comes over them.</summary>
public sealed class TabTests : GameTest
{
    private const string Backpack = "Windows/Backpack/UIBackpack", Dungeon = "Dungeon/Screen/UIDungeon";

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_satchel_is_never_in_front_of_the_dungeon(bool isOpenedByLink)
    {
        ReachLobby();
        if (isOpenedByLink)
            FollowLinkToSatchel();
        else
            Click("Backpack");
        Await(() => Reachable("Gear") != null);
        Click("Dungeon");
        AwaitWindow(Dungeon);
        Watch(() => Reachable("Skip") != null);
        Click("Skip");

        Click("Back");
        Click("Leave");
        Watch(() => !IsOpen(Dungeon));
        Await(() => Reachable("Gear") != null);

        // Checks each frame until the condition holds, or fails after 600. At the middle of the
        // screen, a lower index is nearer the front; -1 means not hit, so the order matters only
        // when both windows are there.
        void Watch(Func<bool> isOver) => StepUntil(() =>
        {
            List<Graphic> hits = UiHits.Under(new(Screen.Width / 2f, Screen.Height / 2f));
            int satchel = hits.FindIndex(hit => IsOf(Backpack, hit)), dungeon = hits.FindIndex(hit => IsOf(Dungeon, hit));
            Assert.True(satchel < 0 || dungeon < 0 || dungeon < satchel, $"the satchel is number {satchel}, the dungeon {dungeon}");
            return isOver();
        }, mostFrames: 600, Frame);

        static bool IsOf(string window, Graphic hit) =>
            UIManagerNew.Instance.GetWinInstance(window) is { } root && hit.Transform.IsBelow(root.Transform);
    }

    [Fact]
    public void The_back_key_does_not_ask_whether_to_quit_when_the_dungeon_is_on_its_way()
    {
        ReachLobby();
        Await(() => Reachable("Dungeon") != null);
        Press(Reachable("Dungeon")!.Value);
        // Pressed right after the click, before the dungeon is awaited, so the key falls into the
        // time of opening.
        InputFeed.KeyPress(Key.Escape);
        AwaitWindow(Dungeon);
        Assert.False(IsOpen("Embed/UICommon/UIQuit"));
    }

    [Fact]
    public void A_tabs_window_that_is_closed_at_once_leaves_no_blurred_picture_behind()
    {
        ReachLobby();
        Await(() => Reachable("Backpack") != null);
        for (int frames = 1; frames <= 12; frames++)
        {
            UIManager.OpenWinDirectly(Backpack);
            StepUntil(() => IsOpen(Backpack), mostFrames: 60, Frame);
            // Closes the window after 0 to 11 further frames, so that each early stage of opening
            // is interrupted once.
            Step(frames - 1, Frame);
            UIManagerNew.Instance.GetWinInstance(Backpack)!.Close(null);
            Pass(1, Frame);
            Assert.Null(SceneObject.Find("Blur"));
        }
    }

    private void FollowLinkToSatchel()
    {
        Click("Notices");
        AwaitWords("The moon is lit");
        Step(10, Frame);
        var notice = SceneObject.FindFirst<RichText>()!;
        // Replaces the notice's text with a link to the backpack, which offers a way in that does
        // not use the tab.
        notice.Content = $"<material=underline n=open p={Backpack}>satchel</material>";
        Step(2, Frame);
        ClickOnGlyph(notice, notice.Content.IndexOf("satchel", StringComparison.Ordinal));
    }
}
