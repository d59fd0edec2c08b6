using Engine;
using Pbdef;

/// <summary>Owns the login platform in use, and goes back to none at logout.</summary>
public sealed class LoginPlatformManager
{
    public const LoginPlatform DefaultLoginType = LoginPlatform.None;

    private static readonly Dictionary<LoginPlatform, Type> s_platformTypeMap = new()
    {
        [LoginPlatform.None] = typeof(LoginPlatformNone),
        [LoginPlatform.Guest] = typeof(LoginPlatformGuest),
        [LoginPlatform.Debug] = typeof(LoginPlatformDebug),
    };

    private static LoginPlatformManager? s_instance;

    static LoginPlatformManager() => GameLoop.Resetting += () => s_instance = null;

    private LoginPlatformManager() => SwitchPlatform(DefaultLoginType, false);

    public static LoginPlatformManager Instance => s_instance ??= new LoginPlatformManager();

    /// <summary>Null only between <see cref="DestroyCurrentPlatform"/> and the next switch.</summary>
    public ILoginPlatform? CurrentLoginPlatform { get; private set; }

    /// <summary>A new platform that is not initialized yet; the default one for a type that has no class.</summary>
    public ILoginPlatform CreatePlatform(LoginPlatform loginType)
    {
        Type type = s_platformTypeMap.GetValueOrDefault(loginType) ?? s_platformTypeMap.GetValueOrDefault(DefaultLoginType)
            ?? throw new ArgumentException("loginType invalid");
        return (ILoginPlatform)Activator.CreateInstance(type)!;
    }

    /// <param name="preserveExternalPlatformState">Whether the old platform stays logged in to its outside service.</param>
    public ILoginPlatform SwitchPlatform(LoginPlatform loginType, bool preserveExternalPlatformState)
    {
        if (CurrentLoginPlatform?.LoginPlatformType == loginType)
            return CurrentLoginPlatform;

        DestroyCurrentPlatform(!preserveExternalPlatformState);
        CurrentLoginPlatform = CreatePlatform(loginType);
        CurrentLoginPlatform.InitializePlatform();
        return CurrentLoginPlatform;
    }

    public void DestroyCurrentPlatform(bool logoutExternalPlatform)
    {
        if (CurrentLoginPlatform is not { } platform)
            return;

        // A script's platform that fails to leave its service must not stay for good.
        if (logoutExternalPlatform)
            Guarded.Run(platform.Logout);
        Guarded.Run(platform.DestroyPlatform);
        CurrentLoginPlatform = null;
    }

    /// <summary>Installs a platform as it is: it is not initialized, and the old one is not destroyed.</summary>
    [ForScripts]
    public void ResetPlatformCustom(ILoginPlatform platform) => CurrentLoginPlatform = platform;

    public void AddEventListeners() => EventCenter.AddListener(EventNames.Logout, OnLogout);

    /// <summary>Called at start-up.</summary>
    [ForScripts]
    public void PreloadPlatform()
    {
    }

    /// <summary>A logout that names a platform was not the player's wish, so the outside account stays logged in.</summary>
    private void OnLogout(object? loginType) =>
        SwitchPlatform(LoginPlatform.None, (LoginPlatform?)loginType is not (null or LoginPlatform.None));

    private void Destroy()
    {
        EventCenter.RemoveListener(EventNames.Logout, OnLogout);
        DestroyCurrentPlatform(false);
    }
}
