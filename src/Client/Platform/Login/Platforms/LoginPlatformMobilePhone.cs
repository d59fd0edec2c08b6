using Pbdef;

/// <summary>Logs in by phone number. The manager does not create it; a login page installs it itself.</summary>
public sealed class LoginPlatformMobilePhone : LoginPlatformBase
{
    private readonly PlatformUserDataMobilePhone _userData = new();

    public override LoginPlatform LoginPlatformType => LoginPlatform.MobilePhone;

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord) =>
        onSuccess?.Invoke(_userData);

    public override LoginPlatformData CreateLoginForm(LoginUserDataBase userData) =>
        new() { LoginPlatform = LoginPlatform.MobilePhone, PhoneNumber = ((PlatformUserDataMobilePhone)userData).PhoneNumber ?? "" };

    public override bool IsGuest() => true;
}
