using Pbdef;

/// <summary>
/// One way of logging in: it obtains the account and writes it into the login request. A token or password that it remembers belongs in
/// the secret store.
/// </summary>
public interface ILoginPlatform
{
    LoginPlatform LoginPlatformType { get; }

    /// <summary>The language key of the tip after a failed or cancelled login.</summary>
    string GetLoginFailTipsKey(bool isCancel);

    void InitializePlatform();

    void DestroyPlatform();

    /// <summary>Obtains the account. The callbacks may run inside the call.</summary>
    void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord);

    void PostProcessLoginFail();

    /// <summary>Logs out of the outside account service.</summary>
    void Logout();

    /// <summary>The platform's part of the login request, from what <see cref="Login"/> has handed out.</summary>
    LoginPlatformData? CreateLoginForm(LoginUserDataBase userData);

    /// <summary>Completes a form; the last step before the request is sent.</summary>
    void FulfilLoginRequestForm(LoginPlatformData form);

    void OpenUrl(string url);

    void StoreUserData(LoginUserDataBase? userData);

    /// <summary>Whether no outside account service stands behind it.</summary>
    bool IsGuest();

    void Freeze();

    void Unfreeze();

    LoginUserDataBase? RetrieveUserData();
}
