/*
 * Hands out an open id at once, without asking an outside service. Login finds the id and passes
 * the user data to the callback, and CreateLoginForm takes the same data back to fill the form.
 */
using Engine.Platform;
using glib;
using Pbdef;

/// <summary>Logs a developer in by an open id: the one in the global store, else the one in the preferences.</summary>
public sealed class LoginPlatformDebug : LoginPlatformBase
{
    private const string OpenIdKey = GlobalConstDefine.G_DATA_KEY_DEBUG_OPEN_ID;

    /// <summary>
    /// Shared by all logins of this platform, so a later Login also changes data handed out
    /// earlier.
    /// </summary>
    private readonly PlatformUserDataDebug _userData = new();

    public override LoginPlatform LoginPlatformType => LoginPlatform.Debug;

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord)
    {
        if (onSuccess == null)
            return;

        _userData.OpenId = G.GlobalDataSystem.Get<string>(OpenIdKey);
        if (string.IsNullOrEmpty(_userData.OpenId))
        {
            _userData.OpenId = Preferences.Get(OpenIdKey, "");
            // Copied to the global store, where the next login looks first.
            G.GlobalDataSystem.Set(OpenIdKey, _userData.OpenId);
        }
        // An empty id is reported as success too; onFail is never called.
        onSuccess(_userData);
    }

    /// <summary>
    /// Data of another platform's type makes the cast raise.
    /// </summary>
    public override LoginPlatformData CreateLoginForm(LoginUserDataBase userData) =>
        new() { LoginPlatform = LoginPlatform.Debug, OpenId = ((PlatformUserDataDebug)userData).OpenId ?? "" };

    public override bool IsGuest() => true;
}
