/*
 * Starts the client in a simulated world and walks it through logo, update screen and login page,
 * moving time only by the steps and waits a test asks for. Conditions such as damaged files or
 * stored preferences are set before Launch or in its callback, so that the start already meets
 * them. Most tests then click "Download" and wait for a window or for words on the screen. Tests
 * that change static settings put them back themselves, as those outlive the test.
 */
using System.Reflection;
using System.Reflection.Emit;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Engine.UI;
using glib;
using Velquin.Server;

namespace World.Tests;

/// <summary>From the logo through the update to the login page.</summary>
public sealed class FirstScreensTests : GameTest
{
    /// <summary>
    /// Searched for at each access, so it gives null once the panel is gone, despite the mark that
    /// denies it.
    /// </summary>
    private static UIHotUpdatePanel Panel => SceneObject.FindFirst<UIHotUpdatePanel>()!;

    [Fact]
    public void The_base_loads_once_in_its_phases_and_the_start_scene_goes()
    {
        Launch();
        List<(int Phase, int Frame)> phases = [];
        // The listeners must be in place before the click, or the first phases could go by unseen.
        foreach (int phase in Enumerable.Range(0, 5))
            EventCenter.AddListener($"PreGameStartLoadingPhase{phase}", _ => phases.Add((phase, GameClock.Frame)));

        Click("Download");
        Await(() => phases.Count > 0);
        // Announces the success again in the midst of the loading, which must not start a second
        // round.
        G.GlobalEventBridge.Invoke(EventNames.HotUpdateSucceed);
        AwaitWindow(WinID.UILoginMainPage);
        // Two more frames give a phase raised twice the time to show up.
        Pass(2, Frame);

        Assert.Equal([0, 1, 2, 3, 4], phases.Select(raised => raised.Phase));
        Assert.Equal(phases[0].Frame, phases[1].Frame);
        Assert.Equal([Scenes.GameLobby], SceneLoader.Loaded.Select(scene => scene.Name));
        Assert.Null(SceneObject.Find("GameMain/Busy"));
        Assert.Equal("_bsc_UIManager", UIManager.Instance!.Name);
        Assert.NotNull(SceneObject.FindFirst<IlUIWin>()!.Transform.FindChild("Background/bg(Clone)"));
    }

    [Fact]
    public void A_page_that_asks_for_the_background_before_it_is_decoded_still_gets_it()
    {
        Launch();
        Step(1, Frame);
        var page = new SceneObject("Page");
        G.GlobalEventBridge.Invoke(EventNames.UpdateLoginSpine, page);
        // Proves that the page really asked too early; otherwise the wait below would test
        // nothing.
        Assert.Equal(0, page.Transform.ChildCount);

        Await(() => page.Transform.ChildCount == 1);
    }

    [Fact]
    public void A_second_start_asks_nothing_and_the_page_takes_clicks_as_soon_as_the_logo_fades()
    {
        ReachLoginPage();
        Pass(1, Frame);
        // Forgets the requests of the first start, so that the check at the end sees those of the
        // second alone.
        World.Files.Requested.Clear();

        Launch();
        Await(() => Reachable("Enter") != null);

        // The lower bound matters too: a page reachable sooner would take clicks while the logo
        // still covers it.
        Assert.InRange(GameClock.RealNow, 3, 4);
        Assert.DoesNotContain(World.Files.Requested, path => path.Contains("PBDatas"));
    }

    /// <summary>The gate waits in real time, and animations leave out most of a long frame.</summary>
    [Theory]
    [InlineData(0.05)]
    [InlineData(2)]
    public void The_lamp_of_the_logo_is_out_before_the_screen_behind_it_shows(double firstFrame)
    {
        Launch();
        Step(1, Frame);
        Step(1, firstFrame);
        CanvasGroup logos = SceneObject.FindFirst<CompanyLogoControll>()!.companyLogo!;
        CanvasGroup night = logos.Transform.FindChild("Splash/Night")!.Get<CanvasGroup>()!;
        CanvasGroup lamp = logos.Transform.FindChild("Splash/Lit")!.Get<CanvasGroup>()!;

        // The lamp has to be lit first, or its darkness at the end would prove nothing.
        StepUntil(() => lamp.Alpha == 1, seconds: Frame);
        StepUntil(() => night.Alpha < 0.9f, seconds: Frame);
        // Nested groups multiply: a logo at 0.5 with a lamp at 0.2 shows the lamp at 0.1, the most
        // that is allowed once the night has begun to fade.
        Assert.InRange(logos.Alpha * lamp.Alpha, 0, 0.1f);
    }

    [Fact]
    public void Files_that_arrive_damaged_lead_to_a_question_whose_retry_works()
    {
        // Only the paths with PBDatas arrive damaged, so the rest of the update goes through.
        World.Files.Faults = path => path.Contains("PBDatas") ? FileFault.Corrupted : FileFault.None;
        Launch();
        Click("Download");
        AwaitWords("Some files could not be downloaded");
        TakeErrors("");

        World.Files.Faults = null;
        Click("Retry");
        AwaitWords("Amber Ferry");
    }

    /// <summary>
    /// A stored 0 stands for no choice yet: then 8000 of memory leads to 60 frames and 700 to 30. A
    /// stored 30 is kept even on the strong machine.
    /// </summary>
    [Theory]
    [InlineData(0, 8000, 60)]
    [InlineData(0, 700, 30)]
    [InlineData(30, 8000, 30)]
    public void The_first_start_on_a_desktop_that_can_do_it_chooses_60_frames_a_second(int stored, int memory, int expected)
    {
        (int usualMemory, int usualProcessors) = (Device.Memory, Device.Processors);
        // The device is shared by all tests, so its values are put back even when a check fails.
        try
        {
            (Device.Memory, Device.Processors) = (memory, 4);
            Launch(() => Preferences.Set(Config.FRAME_RATE_KEY, stored));
            Click("Download");
            AwaitWindow(WinID.UILoginMainPage);
            Assert.Equal((expected, expected), (GameClock.TargetFrameRate, Config.TargetFrameRate));
        }
        finally
        {
            (Device.Memory, Device.Processors) = (usualMemory, usualProcessors);
        }
    }

    [Theory]
    [InlineData("Retry")]
    [InlineData("Recover")]
    public void A_version_server_that_is_away_leads_to_a_message_and_a_way_on(string way)
    {
        // Stopped before the launch, so that the very first question for the version already
        // fails.
        World.Files.Stop();
        Launch();
        AwaitWords("The update is out of reach");
        Click("Details");
        Assert.Contains("can not retrieve version!", Words);
        TakeErrors("");

        World.Files.Resume();
        // Both buttons have to lead back to a working download, not just the plain retry.
        Click(way);
        Click("Download");
        AwaitWindow(WinID.UILoginMainPage);
    }

    [Fact]
    public void A_repair_by_hand_can_be_called_off_or_starts_the_check_anew()
    {
        Launch();
        Click("Recover");
        // The button is covered while the question of the repair is open, and calling it off must
        // uncover it.
        Assert.Null(Reachable("Download"));
        Click("Back");
        Assert.NotNull(Reachable("Download"));

        // The launch has asked for the version already; clearing the list makes sure that the
        // request found below comes from the repair.
        World.Files.Requested.Clear();
        Click("Recover");
        Click("Repair");
        Click("Download");
        AwaitWindow(WinID.UILoginMainPage);
        Assert.Contains("api/getver", World.Files.Requested);
    }

    [Fact]
    public void A_player_is_told_of_newer_scripts_that_were_refused()
    {
        string package = CopyPackage();
        // Without the key no signature can be confirmed, so the newer scripts that the next step
        // pretends to exist have to be refused.
        File.Delete(Path.Combine(package, UpdateSettings.Current.PublicKeyFile));

        // A module that the package does not list counts as new on the server.
        string index = Path.Combine(package, "lc.json");
        File.WriteAllText(index, File.ReadAllText(index).Replace("Gallery.mdata", "Other.mdata"));

        Launch(() => App.PackagePath = package);
        Click("Download");
        AwaitWords("no valid signature");
        Assert.NotNull(Panel);
        AwaitWindow("Embed/UICommon/UIDialog");
        Assert.Contains("no valid signature", Words);
        Click("Ok");
        // The refusal isn't the end: after the message the game starts with the scripts of the
        // package.
        Enter();
    }

    [Fact]
    public void A_player_whose_client_is_too_old_for_a_module_is_told()
    {
        Launch();
        // The base type exists only in an assembly that is neither saved nor loaded, so the type
        // derived from it can't be resolved when the module is examined.
        Type missing = Assembly("NewerClient").DefineDynamicModule("NewerClient").DefineType("Missing", TypeAttributes.Public).CreateType();
        PersistedAssemblyBuilder module = Assembly("Newer");
        module.DefineDynamicModule("Newer").DefineType("User", TypeAttributes.Public, parent: missing).CreateType();
        var image = new MemoryStream();
        module.Save(image);
        G.HvmManager.IlDomain!.LoadAssembly(image.ToArray(), (int)image.Length);
        // Announced before the click, since the error is logged while the start goes on.
        ExpectError("Script module Newer does not fit this client");

        Click("Download");
        AwaitWindow("Embed/UICommon/UIDialog");

        Assert.Contains("a newer version", Words);

        static PersistedAssemblyBuilder Assembly(string name) => new(new AssemblyName(name), typeof(object).Assembly);
    }

    /// <summary>
    /// The cases without an extension are names of modules and are turned into paths below; the one
    /// with an extension is a path already.
    /// </summary>
    [Theory]
    [InlineData("Login")]
    [InlineData(GPluginSystem.CommonLibName)]
    [InlineData("plugins.xml")]
    public void Scripts_that_cannot_start_lead_back_to_the_update_screen(string damaged)
    {
        string package = CopyPackage(), module = Path.HasExtension(damaged) ? damaged : GPluginUtils.GetRuntimePath(damaged);
        byte[] whole = File.ReadAllBytes(Path.Combine(package, module));
        // Keeps the first 100 bytes, so the file exists but breaks off.
        File.WriteAllBytes(Path.Combine(package, module), whole[..100]);

        Launch(() => App.PackagePath = package);
        Click("Download");
        AwaitWords("a file is damaged");
        TakeErrors("");

        // The file is whole again before the retry, which must succeed within the same run and
        // load the lobby only once.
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
        // Of the 70 lines the last 64 are kept, which are 7 to 70.
        for (int line = 1; line <= 70; line++)
            G.GlobalEventBridge.Invoke(EventNames.HotUpdateNewLog, $"{line}");
        // A progress report with nothing filled in must leave the bar at 0, and not at the result
        // of a division by zero.
        G.GlobalEventBridge.Invoke(EventNames.HotUpdatePgsChanged, new ParamDataBusInt3());
        Pass(0.2);

        Assert.Equal(string.Concat(Enumerable.Range(7, 64).Select(line => $"{line}\n")), Panel._textDownloadLog!.Content);
        Assert.Equal(0, Panel.UpdatePgs);
    }

    [Fact]
    public void An_edition_that_needs_consent_contacts_nobody_before_it_and_asks_only_once()
    {
        // The edition is a static setting, so it is restored at the end whatever happens.
        SubPlatform usual = GameSettings.Instance.subPlatform;
        try
        {
            Launch(() => GameSettings.Instance.subPlatform = SubPlatform.Baidu);
            // Gives the start a few frames in which it could have asked for a file before the
            // consent.
            Pass(6, Frame);
            Assert.Empty(World.Files.Requested);

            SceneObject.FindFirst<PrivacyRightControll>()!.singlePrivce_confirmBtn!.Clicked.Invoke();
            Await(() => Reachable("Download") != null);

            // The second start is still of the same edition, so only the remembered consent can
            // keep the question away.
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
        // The page must change in place; a label still in the old language would show up here.
        Assert.DoesNotContain("Account", Words);

        // The second click comes while the first language still loads.
        Await(() => I18NManager.Instance.Initialized);
        foreach (string plate in (string[])["1", "0"])
        {
            // Pressed without waiting for the language, one frame apart.
            Press(Reachable(plate)!.Value);
            Step(1, Frame);
        }

        Await(() => Language.CurrentLanguage == SupportedLanguages.English);
        // The plate shows the latest choice at once, while the language chosen before it still
        // comes first and is then replaced.
        Assert.True(SceneObject.FindFirst<ToggleGroup>()!.Chosen is { Name: "0" }, "Chinese is not lit");
        Await(() => Language.CurrentLanguage == SupportedLanguages.Chinese);

        Launch();
        AwaitWords("账号");
    }

    /// <summary>
    /// Each template fails at another point of the way, and each time the player must get words on
    /// the screen instead of an endless wait.
    /// </summary>
    [Theory]
    [InlineData(WinID.UILoginMainPage, "a file is damaged")]
    [InlineData(GameLoadingControll.RESPATH, "March")]
    [InlineData(WinID.UILobbyMain, "Disconnected")]
    public void A_template_that_cannot_be_loaded_leaves_nobody_waiting(string template, string told)
    {
        // The bundle is named by the first two parts of the template's path in small letters:
        // "Embed/UICommon/UIDialog" would give "embed/uicommon".
        string package = CopyPackage(), bundle = string.Join('/', template.Split('/')[..2]).ToLowerInvariant();
        File.WriteAllText(Path.Combine(package, Config.AssetBundlePath, Utils.GetPlatformFolder(), bundle), "cut short");
        Launch(() => App.PackagePath = package);
        Click("Download");

        // If the login page itself is broken there is no button to click; the other two are loaded
        // only after it.
        if (template != WinID.UILoginMainPage)
            Click("Enter");
        AwaitWords(told);
        // The cause has to be in the log too, not just on the screen.
        Assert.NotEqual(0, TakeErrors(""));
    }

    [Theory]
    [InlineData(Platform.Default, "", true)]
    [InlineData(Platform.Default, "prerelease", false)]
    [InlineData(Platform.Release, "", false)]
    public void The_key_of_the_battle_test_waits_for_the_login_page_and_is_dead_in_the_live_game(
        Platform platform, string sandbox, bool opens)
    {
        Launch();
        // Pressed too early, the key must neither open the window nor be remembered until the
        // login page is there.
        InputFeed.KeyPress(Key.Y);
        Click("Download");
        AwaitWindow(WinID.UILoginMainPage);
        Assert.False(IsOpen(WinID.UIBattleTest));

        // The build is changed for a single frame and restored before the check, so a failure
        // leaves nothing behind for other tests.
        GameSettings build = GameSettings.Instance;
        (build.TargetPlatform, build.SandBox) = (platform, sandbox);
        InputFeed.KeyPress(Key.Y);
        Pass(1, Frame);
        (build.TargetPlatform, build.SandBox) = (Platform.Default, "");

        Assert.Equal(opens, IsOpen(WinID.UIBattleTest));
    }
}
