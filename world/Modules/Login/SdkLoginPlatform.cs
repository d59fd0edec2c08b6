using lorvansdk;

/// <summary>
/// Logs in through the maker's account SDK, in the builds that have it. The SDK shows pages of its own and tells nothing of a login
/// that the player gives up, so a login may stay without an answer.
/// </summary>
internal sealed class SdkLoginPlatform : LoginPlatformBase
{
    private Action<LoginUserDataBase>? _onSuccess;

    /// <summary>Whether the game plays, or is about to play, with the SDK's account.</summary>
    private bool _isInUse;

    public static bool IsAvailable => GameSettings.Instance.IsCorvaneEnv && Utils.IsAndroid();

    public override LoginPlatform LoginPlatformType => LoginPlatform.CorvaneSdk;

    public override void InitializePlatform()
    {
        EventCenter.AddListener(EventNames.OnLorvanSdkLoginSuccess, OnLoggedIn);
        EventCenter.AddListener(EventNames.OnLorvanSdkLogoutSuccess, OnAccountLeft);
    }

    public override void DestroyPlatform()
    {
        EventCenter.RemoveListener(EventNames.OnLorvanSdkLoginSuccess, OnLoggedIn);
        EventCenter.RemoveListener(EventNames.OnLorvanSdkLogoutSuccess, OnAccountLeft);
    }

    /// <summary>Makes it the platform in use, which the manager cannot: it knows only the built-in ones.</summary>
    public static ILoginPlatform Install()
    {
        LoginPlatformManager manager = LoginPlatformManager.Instance;
        if (manager.CurrentLoginPlatform is SdkLoginPlatform current)
            return current;

        var platform = new SdkLoginPlatform();
        manager.DestroyCurrentPlatform(logoutExternalPlatform: true);
        manager.ResetPlatformCustom(platform);
        platform.InitializePlatform();
        return platform;
    }

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord)
    {
        _onSuccess = onSuccess;
        _isInUse = false;
        LorvanSdk.Login(isUseLocalRecord);
    }

    public override void PostProcessLoginFail() => _isInUse = false;

    public override void Logout() => LorvanSdk.Logout();

    public override LoginPlatformData CreateLoginForm(LoginUserDataBase userData)
    {
        UserInfo user = ((SdkUser)userData).Info;
        return new LoginPlatformData { LoginPlatform = LoginPlatformType, OpenId = user.uid ?? "", AccessToken = user.token ?? "" };
    }

    private void OnLoggedIn(object? user)
    {
        Action<LoginUserDataBase>? waiting = _onSuccess;
        _onSuccess = null;
        _isInUse |= waiting != null;
        waiting?.Invoke(new SdkUser((UserInfo)user!));
    }

    /// <summary>The logout names this platform, so that an account which the player has just switched to stays logged in.</summary>
    private void OnAccountLeft(object? args)
    {
        if (!_isInUse)
            return;

        _isInUse = false;
        EventCenter.Invoke(EventNames.Logout, LoginPlatformType);
    }

    private sealed class SdkUser(UserInfo info) : LoginUserDataBase
    {
        public UserInfo Info => info;
    }
}
