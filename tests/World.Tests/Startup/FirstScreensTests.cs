using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Engine.UI;
using glib;
using Velquin.Server;

namespace World.Tests.Startup;

/// <summary>From the logo through the update to the login page.</summary>
public sealed class FirstScreensTests : GameTest
{
    private static UIHotUpdatePanel Panel => SceneObject.FindFirst<UIHotUpdatePanel>()!;

    [Fact]
    public void The_base_loads_once_in_its_phases_and_the_start_scene_goes()
    {
        Launch();
        List<(int Phase, int Frame)> phases = [];
        foreach (int phase in Enumerable.Range(0, 5))
            EventCenter.AddListener($"PreGameStartLoadingPhase{phase}", _ => phases.Add((phase, GameClock.Frame)));

        Click("Download");
        Await(() => phases.Count > 0);
        G.GlobalEventBridge.Invoke(EventNames.HotUpdateSucceed);
        AwaitWindow(WinID.UILoginMainPage);
        Pass(2, Frame);

        Assert.Equal([0, 1, 2, 3, 4], phases.Select(raised => raised.Phase));
        Assert.Equal(phases[0].Frame, phases[1].Frame);
        Assert.Equal([Scenes.GameLobby], SceneLoader.Loaded.Select(scene => scene.Name));
        Assert.Null(SceneObject.Find("GameMain/Busy"));
        Assert.Equal("_bsc_UIManager", UIManager.Instance!.Name);
        Assert.NotNull(SceneObject.FindFirst<IlUIWin>()!.Transform.FindChild("Background/bg(Clone)"));
    }

    [Fact]
    public void A_second_start_asks_nothing_and_the_page_takes_clicks_as_soon_as_the_logo_fades()
    {
        ReachLoginPage();
        Pass(1, Frame);
        World.Files.Requested.Clear();

        Launch();
        Await(() => Reachable("Enter") != null);

        Assert.InRange(GameClock.RealNow, 3, 4);
        Assert.DoesNotContain(World.Files.Requested, path => path.Contains("PBDatas"));
    }

    [Fact]
    public void Files_that_arrive_damaged_lead_to_a_question_whose_retry_works()
    {
        World.Files.Misbehaviour = path => path.Contains("PBDatas") ? FileFault.Corrupted : FileFault.None;
        Launch();
        Click("Download");
        AwaitWords("Some files could not be downloaded");
        TakeErrors("");

        World.Files.Misbehaviour = null;
        Click("Retry");
        AwaitWords("Amber Ferry");
    }

    [Theory]
    [InlineData("Retry")]
    [InlineData("Recover")]
    public void A_version_server_that_is_away_leads_to_a_message_and_a_way_on(string way)
    {
        World.Files.Stop();
        Launch();
        AwaitWords("The update server gave no usable answer");
        Click("Details");
        Assert.Contains("can not retrieve version!", Words);
        TakeErrors("");

        World.Files.Resume();
        Click(way);
        Click("Download");
        AwaitWindow(WinID.UILoginMainPage);
    }

    [Fact]
    public void A_login_module_that_cannot_start_leads_back_to_the_update_screen()
    {
        string package = Path.Combine(TempFolder, "Package"), module = GPluginUtils.GetRuntimePath("Login");
        foreach (string file in Directory.GetFiles(App.PackagePath, "*", SearchOption.AllDirectories))
            AtomicFile.Write(Path.Combine(package, Path.GetRelativePath(App.PackagePath, file)), File.ReadAllBytes(file));
        byte[] whole = File.ReadAllBytes(Path.Combine(package, module));
        File.WriteAllBytes(Path.Combine(package, module), whole[..100]);

        Launch(() => App.PackagePath = package);
        Click("Download");
        AwaitWords("a file is damaged");
        TakeErrors("");

        File.WriteAllBytes(Path.Combine(package, module), whole);
        Click("Retry");
        Enter();
        Assert.Equal([Scenes.GameLobby], SceneLoader.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void The_update_log_keeps_its_last_lines_and_an_empty_download_fills_no_bar()
    {
        Launch();
        Click("Details");
        for (int line = 1; line <= 70; line++)
            G.GlobalEventBridge.Invoke(EventNames.HotUpdateNewLog, $"{line}");
        G.GlobalEventBridge.Invoke(EventNames.HotUpdatePgsChanged, new ParamDataBusInt3());
        Pass(0.2);

        Assert.Equal(string.Concat(Enumerable.Range(7, 64).Select(line => $"{line}\n")), Panel._textDownloadLog!.Content);
        Assert.Equal(0, Panel.UpdatePgs);
    }

    [Fact]
    public void An_edition_that_needs_consent_contacts_nobody_before_it_and_asks_only_once()
    {
        SubPlatform usual = GameSettings.Instance.subPlatform;
        try
        {
            Launch(() => GameSettings.Instance.subPlatform = SubPlatform.Baidu);
            Pass(6, Frame);
            Assert.Empty(World.Files.Requested);

            SceneObject.FindFirst<PrivacyRightControll>()!.singlePrivce_confirmBtn!.Clicked.Invoke();
            Await(() => Reachable("Download") != null);

            Launch();
            Step(2);
            Assert.Null(SceneObject.FindFirst<PrivacyRightControll>());
        }
        finally
        {
            GameSettings.Instance.subPlatform = usual;
        }
    }

    [Fact]
    public void The_language_changes_on_the_open_page_and_is_kept()
    {
        ReachLoginPage();
        Assert.True(SceneObject.FindFirst<ToggleGroup>()!.Chosen is { Name: "1" }, "English is not lit");
        Click("0");
        AwaitWords("账号");
        Assert.DoesNotContain("Account", Words);

        Launch();
        AwaitWords("账号");
    }
}
