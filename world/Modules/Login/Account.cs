using Engine.Platform;
using glib;
using Pbdef;

/// <summary>Who logs in next: this device's guest, or a player known by a name, which development worlds take without a password.</summary>
public static class Account
{
    private const string NameKey = GlobalConstDefine.G_DATA_KEY_DEBUG_OPEN_ID;

    /// <summary>Empty for the guest.</summary>
    public static string Name
    {
        get => Preferences.Get(NameKey, "");
        set
        {
            G.GlobalDataSystem.Set(NameKey, value);
            Preferences.Set(NameKey, value);
            Preferences.Save();
        }
    }

    /// <summary>Has the account's login platform fill in a request.</summary>
    public static void Identify(Action<LoginReq> onReady)
    {
        Global.loginType = Name == "" ? LoginPlatform.Guest : LoginPlatform.Debug;
        ILoginPlatform platform = LoginPlatformManager.Instance.SwitchPlatform(Global.loginType, false);
        platform.Login(user =>
        {
            LoginPlatformData form = platform.CreateLoginForm(user)!;
            platform.FulfilLoginRequestForm(form);
            onReady(new LoginReq
            {
                LoginPlatformData = form,
                ClientVersion = (uint)Utils.GetVersionCode(Global.fullVersion),
                BuildNumer = (uint)GameSettings.Instance.BuildNumber,
            });
        }, null, true);
    }
}
