using Engine.Platform;

/// <summary>
/// Who logs in next: this device's guest or, in a build with the maker's SDK, its account; or a player known by a name, which
/// development worlds take without a password.
/// </summary>
public static class Account
{
    private const string NameKey = GlobalConstDefine.G_DATA_KEY_DEBUG_OPEN_ID;

    private static bool _hasWarned;

    /// <summary>A name proves nothing, so a release never offers or sends one.</summary>
    public static bool MayBeNamed => !GameSettings.Instance.IsReleaseEnv;

    /// <summary>Empty for the guest.</summary>
    public static string Name
    {
        get => MayBeNamed ? Preferences.Get(NameKey, "") : "";
        set
        {
            G.GlobalDataSystem.Set(NameKey, value);
            Preferences.Set(NameKey, value);
            Preferences.Save();
        }
    }

    /// <summary>Has the account's login platform fill in a request, which an outside service may do later or never.</summary>
    public static void PrepareLogin(Action<LoginReq> onReady)
    {
        ILoginPlatform platform = Name == "" && SdkLoginPlatform.IsAvailable
            ? SdkLoginPlatform.Install()
            : LoginPlatformManager.Instance.SwitchPlatform(Name == "" ? LoginPlatform.Guest : LoginPlatform.Debug, false);
        Global.loginType = platform.LoginPlatformType;
        platform.Login(user =>
        {
            LoginPlatformData form = platform.CreateLoginForm(user)!;
            platform.FulfilLoginRequestForm(form);
            form.Name = Language.GetText("Account.Newcomer");
            var request = new LoginReq
            {
                LoginPlatformData = form,
                ClientVersion = (uint)Utils.GetVersionCode(Global.fullVersion),
                BuildNumer = (uint)GameSettings.Instance.BuildNumber,
            };
            if (_hasWarned || Loss() is not { } loss)
            {
                onReady(request);
                return;
            }

            // Once a run, before the player wins anything that may be lost.
            _hasWarned = true;
            Dialog.Tell("Login.Account", loss, () => onReady(request));
        }, null, true);
    }

    /// <summary>What the player must know before playing; null when the account is as it should be.</summary>
    private static string? Loss()
    {
        if (!LoginPlatformGuest.IsRemembered)
            return string.Format(Language.GetText("Account.NotKept"), Path.Combine(App.PersistentPath, SecretStore.FileName));
        if (SecretStore.DamagedFile is { } secrets)
            return string.Format(Language.GetText("Account.Damaged"), secrets);

        bool isNameLost = MayBeNamed && Name == "" && Preferences.DamagedFile != null;
        return isNameLost ? string.Format(Language.GetText("Account.NameLost"), Preferences.DamagedFile) : null;
    }
}
