/*
 * Each test holds back the assets below a path with LateAssets, clicks a screen open and watches
 * IsSeen, which decides per screen what counts as uncovered. The theory lets the landscape go
 * after two seconds and waits for the screen, while the last test never does and still expects the
 * lobby within 120 frames. The lobby test holds the window's own assets instead. A LateAssets logs
 * an error when it goes, so Dispose expects that error before it hands over to the base class.
 */
using Engine.Scene;
using Engine.UI;
using glib;

namespace World.Tests;

/// <summary>A screen stays covered until its landscape is there, however slowly that comes.</summary>
public sealed class ScreenOpeningTests : GameTest
{
    private const string Lobby = "Enter", Road = "Road", Battle = "March", Rehearsal = "Rehearse";

    [Theory]
    [InlineData(Lobby, "Regions/")]
    [InlineData(Road, "LevelPropelMapItem/")]
    [InlineData(Battle, "Regions/")]
    [InlineData(Rehearsal, "Regions/")]
    public void A_screen_opens_when_its_landscape_has_come(string screen, string landscapes)
    {
        ReachLoginPage();
        // The click under test is itself the way into the lobby, so only the other screens enter
        // first.
        if (screen != Lobby)
            Enter();
        if (screen == Rehearsal)
            OpenClearedLevel();

        using (new LateAssets(landscapes))
        {
            Click(screen);
            Pass(2, Frame);
            Assert.False(IsSeen(screen));
        }
        Await(() => IsSeen(screen));
    }

    public override void Dispose()
    {
        ExpectError(nameof(GameAssetRequest));
        base.Dispose();
    }

    [Fact]
    public void A_lobby_that_loads_for_longer_than_the_clouds_stay_still_opens_behind_them()
    {
        ReachLoginPage();
        using (new LateAssets(WinID.UILobbyMain))
        {
            Click(Lobby);
            Pass(8, Frame);
        }
        AwaitWindow(WinID.UILobbyMain);
        // The window is open behind clouds that are still closed (Idle); IsSeen also wants None.
        Assert.Equal(GameLoadingControll.LoadingState.Idle, GameLoadingControll.Instance.lastLoadingState);
        Await(() => IsSeen(Lobby));
    }

    [Fact]
    public void Nobody_waits_for_ever_for_a_landscape()
    {
        ReachLoginPage();
        using var never = new LateAssets("Regions/");
        Click(Lobby);
        StepUntil(() => IsSeen(Lobby), mostFrames: 120, Frame);
    }

    private static bool IsSeen(string screen) => screen switch
    {
        Lobby => IsOpen(WinID.UILobbyMain) && GameLoadingControll.Instance.lastLoadingState == GameLoadingControll.LoadingState.None,
        Road => UIManagerNew.Instance.GetWinInstance("Windows/Road/UIRoad")?.Get<CanvasGroup>()!.Alpha == 1,
        _ => SceneObject.Find("Arena") != null,
    };

    private void OpenClearedLevel()
    {
        G.S.DataSystem.Set(UserDataKey.campaign_Id, 2u);
        Click("Road");
        Click("Level1");
    }
}
