/*
 * Drives login, account switch and late SDK callbacks against a simulated host, and records in
 * _calls what the game asks of it. Most tests start with ReachLoginPageOfPhone, which reaches the
 * login page as a desktop and only then swaps in the phone, its host and its platform. Two tests
 * use Launch instead, since they change the platform while the start scene is still giving way.
 * Dispose takes the error about the platform and puts the shared platform setting back.
 */
using Engine.Platform;
using Engine.Scene;
using glib;
using lorvansdk;
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>The maker's build on the simulated phone, whose account SDK gives the player.</summary>
public sealed class SdkLoginTests : GameTest
{
    private readonly List<HostCall> _calls = [];

    public override void Dispose()
    {
        // The maker's build has no game server of its own, says so, and takes the development one.
        TakeErrors("unhandle game platform");
        // GameSettings.Instance is shared, so a platform left over from here would reach whatever
        // reads it next.
        GameSettings.Instance.TargetPlatform = Platform.Default;
        base.Dispose();
    }

    [Fact]
    public void The_account_enters_is_reported_with_its_server_and_leaves_when_the_sdk_switches_it()
    {
        ReachLoginPageOfPhone(token: "simulated-token");
        Enter();
        Assert.Equal(LoginPlatform.CorvaneSdk, GuestDataStoreHelper.GetSavedPlatform());
        LorvanSdk.dumpUserInfoAndDo("reportGameRoleLevelUp");
        // The pattern wants at least two arguments, the first other than "0" and the second not
        // empty; further ones do not matter.
        Assert.Contains(_calls, call => call is { Member: "reportGameRoleLevelUp", Arguments: [not "0", not "", ..] });

        LorvanSdk.SwitchAccount();
        AwaitWindow(WinID.UILoginMainPage);

        // The page's scenery is looked for in the phone's folder this time.
        TakeErrors(CompanyLogoControll.BackgroundBundle);
        TakeErrors(nameof(GRawVersionBundleLoader));
        Enter();

        // The switch came from the SDK, so the game must not answer it with a Logout call of its
        // own. The token must not show up in the log either.
        Assert.DoesNotContain(_calls, call => call.Member == "Logout");
        Assert.DoesNotContain(Logged, entry => entry.Text.Contains("simulated-token"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_account_that_is_switched_on_the_way_in_does_not_reach_the_lobby(bool isAnswered)
    {
        ReachLoginPageOfPhone(token: "simulated-token");
        bool isAsked = false;
        // Without an answer the switch meets a login that is still pending; with one it meets a
        // player who already has a Uid but no lobby yet. Other requests pass undisturbed.
        Disturb(request =>
        {
            isAsked |= request is LoginReq;
            return request is LoginReq && !isAnswered ? RequestFault.Unanswered : RequestFault.None;
        });
        Click("Enter");
        Await(() => isAnswered ? Uid != 0 : isAsked);

        LorvanSdk.SwitchAccount();
        Await(() => Uid == 0 && Reachable("Enter") != null, "the login page has not come back");
        // Three more seconds leave time for a leftover of the abandoned login to open the lobby
        // after all.
        Pass(3, Frame);

        Assert.False(IsOpen(WinID.UILobbyMain));
        TakeErrors(CompanyLogoControll.BackgroundBundle);
        TakeErrors(nameof(GRawVersionBundleLoader));
    }

    [Fact]
    public void A_login_that_the_sdk_answers_late_closes_the_settings_with_the_page()
    {
        const string Settings = "Embed/UICommon/UISettings";
        ReachLoginPageOfPhone(token: "simulated-token", answersLogin: false);
        Click("Enter");
        Click("Settings");
        AwaitWindow(Settings);

        // The host was told not to report the login, so the test delivers the callback by hand
        // once the settings lie over the page.
        SceneObject.FindFirst<LorvanSdkMsgHandler>()!.onLoginSuccess("""{ "userId": "1001", "userToken": "simulated-token" }""");
        AwaitWindow(WinID.UILobbyMain);

        Assert.False(IsOpen(Settings));
    }

    [Fact]
    public void A_late_consent_starts_the_sdk_although_the_start_scene_goes()
    {
        Launch();
        Click("Download");
        Await(() => SceneLoader.Loaded.Any(scene => scene.Name == Scenes.GameLobby));
        (GameSettings.Instance.TargetPlatform, GameSettings.Instance.subPlatform) = (Platform.Corvane, SubPlatform.Douyin);
        // The consent arrives when the lobby scene is already loaded. The phone's platform holds
        // for this one call and is put back right after it.
        SceneObject.FindFirst<CompanyLogoControll>()!.OnGetPermissionsResult("0");
        (GameSettings.Instance.TargetPlatform, GameSettings.Instance.subPlatform) = (Platform.Default, SubPlatform.None);

        Await(() => SceneObject.FindFirst<LorvanSdkMsgHandler>() != null, "the SDK has not started");
        // Without this check the test would also pass while the start scene is still there.
        Assert.DoesNotContain(SceneLoader.Loaded, scene => scene.Name == Scenes.GameMain);
    }

    [Fact]
    public void A_phone_measures_its_frame_rate_although_the_start_scene_goes()
    {
        Launch();
        EventCenter.AddListener(EventNames.PreGameStartLoadingPhase2, _ => App.Kind = PlatformKind.Android);
        // Read before the next frames run, so that it is still the desktop's kind; the second
        // listener restores it, which leaves Android in force only between the two phases.
        PlatformKind desktop = App.Kind;
        Step(2, Frame);
        EventCenter.AddListener(EventNames.PreGameStartLoadingPhase3, _ => App.Kind = desktop);
        Click("Download");
        AwaitWindow(WinID.UILoginMainPage);

        // With frames of at most 0.25 seconds, 75 seconds make at least 300 frames to measure.
        Pass(75, longestFrame: 0.25);
        Assert.Contains(Logged, entry => entry.Text.Contains("Next GameLogin QualityLevel"));
    }

    [Fact]
    public void A_wrong_token_is_refused()
    {
        ReachLoginPageOfPhone(token: "forged");

        Click("Enter");

        AwaitWords(Language.GetText("Login.Refused"));
        Assert.Equal(0ul, Uid);
    }

    /// <summary>The device becomes a phone only here, because the tests' world is packed for the desktop.</summary>
    private void ReachLoginPageOfPhone(string token, bool answersLogin = true)
    {
        ReachLoginPage();
        // The rules are changed in memory only, so the file stays as it is for other tests. A
        // token such as "forged" takes the place of the one in the rules.
        string rules = File.ReadAllText(Path.Combine(App.DataPath, "host.json")).Replace("simulated-token", token);
        // With the callback renamed, a login at the SDK brings no onLoginSuccess and stays open
        // until a test sends it.
        var host = new SimulatedHost(answersLogin ? rules : rules.Replace("onLoginSuccess", "onInitSuccess"));
        // Subscribed before Initialize, so that calls made during the start are recorded too.
        host.Called += _calls.Add;
        (App.Kind, App.Host, GameSettings.Instance.TargetPlatform) = (PlatformKind.Android, host, Platform.Corvane);
        LorvanSdk.Initialize();
    }
}
