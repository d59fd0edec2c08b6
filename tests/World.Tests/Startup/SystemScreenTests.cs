/*
 * Checks the client's built-in windows, clouds and loading page from the login page, which the
 * constructor reaches before each test. The cloud tests call Show, Hidden and DelayHidden on the
 * shared GameLoadingControll, let time pass and compare its state with the object found in the
 * scene. Idle means that the clouds are closed, None that they have gone. Other tests open a
 * window directly or raise an event, then click the real buttons.
 */
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using glib;
using Pbdef;
using static GameLoadingControll;

namespace World.Tests;

/// <summary>The compiled screens that scripts show, with their real templates.</summary>
public sealed class SystemScreenTests : GameTest
{
    private const string VersionWindow = "Assets/LoginInfoWindow/UIVersionDoesNotFulfil";

    public SystemScreenTests() => ReachLoginPage();

    private static GameLoadingControll Clouds => GameLoadingControll.Instance;

    /// <summary>
    /// Finds the copy made from the template, or null while there is none to be seen.
    /// </summary>
    private static SceneObject? CloudsOnScreen => SceneObject.Find("LoadingFog(Clone)");

    [Fact]
    public void The_client_finds_the_pictures_addresses_and_texts_that_it_asks_for_itself()
    {
        Assert.Equal((Config.HeadCount, Config.UnionFlagCount), (Global.assets.heads?.Length, Global.assets.unionFlags?.Length));
        Assert.All([Global.CgiBaseUrl, Global.UpdateUrl, Global.CommentUrl], address => Assert.StartsWith("https://", address));

        string[] keys =
        [
            .. Enumerable.Range(1, 7).Select(day => $"Date.Week_{day}"), "E.EMysqlRecordNotFound", "Config.fanPageURL",
            .. ((LoginPlatform[])[LoginPlatform.Guest, LoginPlatform.Debug, LoginPlatform.CorvaneSdk])
                .Select(way => $"Common.Platform.Abbreviation.{way}"),
        ];
        Assert.All(keys, key => Assert.NotEqual("", Language.GetText(key)));
        Assert.Equal("Regions/4/Landscape", LevelConfigManager.Instance.GetLevelBgByCampaignId(20));
    }

    [Fact]
    public void The_clouds_open_by_themselves_and_are_used_again_soon_after()
    {
        int closed = 0;
        Clouds.Show(() => closed++);
        Clouds.Show(() => closed += 10);
        Pass(4.8, Frame);
        SceneObject? first = CloudsOnScreen;
        // The count is 1 and not 11, so a second Show during the first drops its callback. The
        // closed clouds also cover the Enter button.
        Assert.Equal((1, LoadingState.Idle, null), (closed, Clouds.lastLoadingState, Reachable("Enter")));

        Pass(2, Frame);
        Assert.Null(CloudsOnScreen);
        Clouds.Show();
        // The clouds had only been put out of sight; a Show soon afterwards takes the same object.
        Assert.Same(first, CloudsOnScreen);

        Clouds.Hidden();
        Pass(7, Frame);
        // Unused for long enough, the object is destroyed. The variable still refers to it, so the
        // test compares with == where Assert.Null would look at the bare reference.
        Assert.True(first == null);
    }

    [Fact]
    public void Clouds_that_are_hidden_while_they_load_do_not_stay_closed()
    {
        Clouds.Show();
        // Comes before there is anything to hide, so the request must be remembered until the
        // clouds have loaded.
        Clouds.Hidden();
        Await(() => CloudsOnScreen != null);
        Pass(2, Frame);

        Assert.Equal((LoadingState.None, null), (Clouds.lastLoadingState, CloudsOnScreen));
    }

    [Fact]
    public void Clouds_that_are_closed_at_a_change_of_scene_still_open()
    {
        Clouds.Show();
        Pass(1, Frame);
        SceneLoader.Load(Scenes.GameLobby);
        Pass(5, Frame);
        Assert.Null(CloudsOnScreen);

        Clouds.Show();
        Pass(1, Frame);
        Clouds.DelayHidden(1);
        // The delay of one second is still running when the scene changes, and must end all the
        // same.
        SceneLoader.Load(Scenes.GameLobby);
        Pass(2, Frame);
        Assert.Null(CloudsOnScreen);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_delayed_opening_does_not_open_the_next_clouds(bool haveOpened)
    {
        Clouds.Show();
        Pass(1, Frame);
        Clouds.DelayHidden(2);
        // Opens the clouds ahead of their delay in one case; in the other they are still closed at
        // the next Show.
        if (haveOpened)
            Clouds.Hidden();
        Pass(1, Frame);

        Clouds.Show();
        // One of the two seconds has passed, so the old delay would run out one second into these
        // three and open the new clouds.
        Pass(3, Frame);
        Assert.Equal(LoadingState.Idle, Clouds.lastLoadingState);
    }

    [Fact]
    public void The_loading_page_waits_for_its_figure_and_never_rounds_up()
    {
        var page = Make<LoadingPage>();
        var showing = page.RunRoutine(page.Show())!;
        Await(() => SceneObject.FindFirst<LoadingAnimation>() is { playing: true });
        // The figure has only begun to play, so Show must not be finished yet.
        Assert.False(showing.IsDone);
        Await(() => showing.IsDone);

        page.progress = 0.999f;
        // Rounded to the nearest, 99.9% would read 100% before the loading is done.
        Assert.Contains("99%", Words);
        page.RunRoutine(page.Hide());
        Await(() => SceneObject.FindFirst<LoadingAnimation>() is null);
    }

    [Fact]
    public void The_question_about_the_account_replaces_an_earlier_one_and_is_answered_once()
    {
        List<bool> answers = [];
        UISelectAccount.Show(_ => Assert.Fail("It was replaced."), hideMainUI: false);
        UISelectAccount.Show(answers.Add, hideMainUI: false);
        Pass(1, Frame);
        UISelectAccount panel = Assert.Single(SceneObject.FindAll<UISelectAccount>());

        Click("Another");
        // Raises the other button's event directly, as a click might no longer reach it. The list
        // must keep its single answer.
        panel._buttonContinueGame!.Clicked.Invoke();

        Assert.Equal([true], answers);
    }

    [Fact]
    public void A_question_that_is_asked_at_the_logout_appears()
    {
        Pass(1, Frame);
        EventCenter.Invoke(EventNames.Logout);
        // Asked in the same frame as the logout, whose clearing up must not take the question with
        // it.
        UISelectAccount.Show(null, hideMainUI: false);
        Click("Another");
    }

    [Fact]
    public void Only_a_message_that_takes_longer_than_a_second_shows_its_progress()
    {
        Pass(1, Frame);
        // The second counts from the first share of a message and starts anew after a share of 1.
        // Thus 0.9 seconds show nothing, and after the 1 another 0.6 do not either, but 0.6 more
        // make 1.2 and show 42.5%.
        foreach (var (share, seconds, shown) in (ReadOnlySpan<(float, double, bool)>)
            [(0.2f, 0.9, false), (1, 1, false), (0.2f, 0.6, false), (0.425f, 0.6, true), (1, 0.1, false)])
        {
            EventCenter.Invoke(EventNames.MessageRecvingStateChanged, share);
            Pass(seconds, Frame);
            Assert.Equal((shown, shown), (SceneObject.FindFirst<UIMessageRecvingPgs>() != null, Words.Contains("42.5%")));
        }
    }

    [Fact]
    public void The_upgrade_window_finds_its_parts_in_its_template_and_later_closes_it_with_a_no()
    {
        object? answer = null;
        UIManager.OpenWinDirectly("Assets/LoginInfoWindow/UIUpgrade", message => answer = message);
        Click("Upgrade");
        UIUpgrade window = SceneObject.FindFirst<UIUpgrade>()!;
        // The last Prepend comes first, so the order is current version, new version, then the
        // three texts.
        Assert.Equal(
            ["Current", "New", "Text1", "Text2", "Text3"],
            window._whatsNewTextList.Prepend(window._newVersionText).Prepend(window._curVersionText).Select(text => text?.Name));

        Click("Later");
        Assert.Equal(false, answer);
    }

    [Fact]
    public void An_older_client_that_is_still_accepted_may_put_the_update_off()
    {
        Pass(1, Frame);
        // The server's version is far ahead, but no oldest accepted version is set, so the window
        // offers Later.
        GameUpdateChecker.Instance._checkUpdateRsp = new CheckUpdateRsp { ServerVersion = int.MaxValue };
        UIManager.OpenWinDirectly(VersionWindow);

        Click("Later");
        Await(() => Reachable("Enter") != null);
    }

    [Fact]
    public void A_late_hide_does_not_bring_the_clouds_back()
    {
        Clouds.Show();
        // Seven seconds are enough for the clouds to open by themselves, so Hidden finds nothing
        // left to hide.
        Pass(7, Frame);
        Clouds.Hidden();
        Step();
        Assert.Null(CloudsOnScreen);
    }

    [Fact]
    public void The_splash_fades_and_a_development_build_has_the_debug_panel()
    {
        Await(() => SceneObject.FindFirst<SplashUIControl>() == null);
        Assert.Contains("heron", Utils.GetRandomAccount());
        // 90,000 seconds are one day of 86,400 and one hour of 3,600.
        Assert.Equal("01d 01h 00m", Utils.GetTimeStringDHM(90_000));

        // Set before the plugin is loaded again, because the debug panel comes with that loading.
        App.IsDevelopmentBuild = true;
        G.PluginSystem.UnloadPlugin("UICommon");
        RoutineProxy.Start(G.PluginSystem.LoadPlugin("UICommon"));
        Await(() => GameDebuger.Instance != null);
        InputFeed.KeyDown(Key.F1);
        Click(nameof(Tester.OnLog));
        Assert.Equal(1, Preferences.Get("Reporter_show", 0));
    }

    [Fact]
    public void The_offer_of_a_new_version_closes_cleanly_for_a_client_that_is_the_newest()
    {
        Pass(1, Frame);
        // The server's version equals the client's, so the window has nothing to offer and must
        // close without a click.
        GameUpdateChecker.Instance._checkUpdateRsp = new CheckUpdateRsp { ServerVersion = (uint)Utils.GetVersionCode(Global.fullVersion) };
        bool isClosed = false;
        UIManager.OpenWinDirectly(VersionWindow, _ => isClosed = true);

        Await(() => isClosed && Reachable("Enter") != null);
        Assert.Equal(WinID.UILoginMainPage, UIManager.GetCurrentShowPanel());
    }
}
