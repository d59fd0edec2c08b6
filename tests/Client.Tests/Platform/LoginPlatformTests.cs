/*
 * Drives the login platform manager with guest, developer and outside platforms and checks the
 * form, saved record or component that results. FormOf is the shared path: it makes a fresh
 * platform, lets it fill a login form and returns that form without sending it, while LogInAsGuest
 * sends such a form with Ask. The manager is one shared instance, so a test puts its own platform
 * in place before relying on it.
 */
using Engine;
using Engine.Platform;
using Engine.Scene;
using Pbdef;

namespace Client.Tests;

public sealed class LoginPlatformTests : LinkTest
{
    private static LoginPlatformManager Manager => LoginPlatformManager.Instance;

    [Fact]
    public void Each_data_folder_is_one_guest_whose_id_stays_secret()
    {
        LogIn();

        (ulong uid, string id) = LogInAsGuest("one");

        Assert.NotEqual(uid, LogInAsGuest("two").Uid);
        Assert.Equal(uid, LogInAsGuest("one").Uid);
        Preferences.Save();
        // Preferences are saved first so that their file is on disk and searched as well.
        // PersistentPath still points to "one", where exactly one file may contain the id.
        Assert.Equal("secrets.json", Path.GetFileName(Assert.Single(
            Directory.GetFiles(App.PersistentPath), file => File.ReadAllText(file).Contains(id))));
        Assert.DoesNotContain(Logged, entry => entry.Text.Contains(id));
    }

    [Fact]
    public void A_guest_whose_id_cannot_be_stored_stays_the_same_and_is_stored_as_soon_as_that_works()
    {
        string file = Path.Combine(App.PersistentPath, SecretStore.FileName);
        // A folder under the name of the store's file makes writing fail. Once it is deleted, the
        // next form stores the id that was held until then.
        Directory.CreateDirectory(file);

        string id = FormOf(LoginPlatform.Guest).GuestId;
        Assert.Equal((id, false), (FormOf(LoginPlatform.Guest).GuestId, LoginPlatformGuest.IsRemembered));
        Directory.Delete(file);
        Assert.Equal((id, true), (FormOf(LoginPlatform.Guest).GuestId, LoginPlatformGuest.IsRemembered));

        GameLoop.Reset(Time);
        Assert.Equal(id, FormOf(LoginPlatform.Guest).GuestId);
        TakeErrors(SecretStore.FileName);
    }

    [Fact]
    public void An_outside_service_that_fails_to_log_out_does_not_hold_the_player()
    {
        Manager.ResetPlatformCustom(new OutsidePlatform(LoginPlatform.WeChat) { IsBroken = true });

        Assert.IsType<LoginPlatformGuest>(Manager.SwitchPlatform(LoginPlatform.Guest, false));
        ExpectError("out of order");
    }

    [Fact]
    public void A_developer_logs_in_by_the_remembered_open_id()
    {
        Preferences.Set("_g_debug_open_id", "dev");

        Assert.Equal("dev", FormOf(LoginPlatform.Debug).OpenId);
    }

    [Fact]
    public void A_switch_keeps_a_platform_of_that_type_and_falls_back_to_none()
    {
        Assert.Same(Manager.SwitchPlatform(LoginPlatform.Guest, false), Manager.SwitchPlatform(LoginPlatform.Guest, false));
        Assert.IsType<LoginPlatformNone>(Manager.SwitchPlatform(LoginPlatform.Steam, false));
    }

    /// <summary>
    /// With no argument or None the platform hears a logout and then its end; when the argument
    /// names the platform's own type, it hears only the end.
    /// </summary>
    [Theory]
    [InlineData(null, "logout destroy")]
    [InlineData(LoginPlatform.None, "logout destroy")]
    [InlineData(LoginPlatform.WeChat, "destroy")]
    public void A_component_platform_lives_with_the_frames_until_the_logout(LoginPlatform? argument, string ending)
    {
        var platform = new OutsidePlatform(LoginPlatform.WeChat);
        Manager.ResetPlatformCustom(platform);
        Manager.AddEventListeners();
        platform.InitializePlatform();
        // The second call must change nothing: one start is heard, then one update for each of the
        // two steps.
        platform.InitializePlatform();
        Step(2);
        SceneObject.FindFirst<LoginPlatformComponentStub>()!.NativeCall([1]);

        EventCenter.Invoke("Logout", argument);
        Step(2);

        Assert.Equal("start update update call 1 " + ending, string.Join(' ', platform.Heard));
        Assert.IsType<LoginPlatformNone>(Manager.CurrentLoginPlatform);
        Assert.Null(SceneObject.FindFirst<LoginPlatformComponentStub>());
    }

    [Theory]
    [InlineData(LoginPlatform.Guest, LoginPlatform.None, "")]
    [InlineData(LoginPlatform.CorvaneSdk, LoginPlatform.CorvaneSdk, "Ash")]
    public void Only_an_outside_login_is_remembered(LoginPlatform type, LoginPlatform saved, string nick)
    {
        Manager.ResetPlatformCustom(new OutsidePlatform(type));
        Global.userData.ParseNotify(new() { PropertyInfo = new() { Base = new() { Name = "Ash" } } });

        GuestDataStoreHelper.CheckAndSaveCurrentUserDataToLocal();

        Assert.Equal((saved, nick), (GuestDataStoreHelper.GetSavedPlatform(), GuestDataStoreHelper.GetSavedUserNick()));
    }

    private static LoginPlatformData FormOf(LoginPlatform type)
    {
        LoginPlatformData? form = null;
        // SwitchPlatform keeps a platform of the same type, so the current one is destroyed first
        // to get a new one. The account callback has to run inside Login, because the form is used
        // right after it without a step.
        Manager.DestroyCurrentPlatform(true);
        ILoginPlatform platform = Manager.SwitchPlatform(type, false);
        platform.Login(account => form = platform.CreateLoginForm(account), null, true);
        platform.FulfilLoginRequestForm(form!);
        return form!;
    }

    private (ulong Uid, string Id) LogInAsGuest(string folder)
    {
        // The changed path stays in force after the return, so whatever the test does next works
        // in this folder.
        App.PersistentPath = Path.Combine(TempFolder, folder);
        var request = new LoginReq { LoginPlatformData = FormOf(LoginPlatform.Guest) };
        var answer = (LoginRsp)Ask(Network.SendMessage, request)!;
        return (answer.UserData!.BaseInfo!.Uid, request.LoginPlatformData.GuestId);
    }
}
