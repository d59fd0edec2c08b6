using System.Security.Cryptography;
using Engine.Platform;
using Pbdef;

/// <summary>Logs in without a question. The account belongs to the client's data folder: another folder is another player.</summary>
public sealed class LoginPlatformGuest : LoginPlatformBase
{
    private const string GuestIdKey = "guest_id";
    private const int GuestIdLength = 32;

    private readonly PlatformUserDataGuest _userData = new();

    public override LoginPlatform LoginPlatformType => LoginPlatform.Guest;

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord) =>
        onSuccess?.Invoke(_userData);

    public override LoginPlatformData CreateLoginForm(LoginUserDataBase userData) => new() { LoginPlatform = LoginPlatform.Guest };

    /// <summary>Names this folder's guest, unless the form has one.</summary>
    public override void FulfilLoginRequestForm(LoginPlatformData form)
    {
        if (form.GuestId == "")
            form.GuestId = SecretStore.Get(GuestIdKey) ?? MakeGuestId();
    }

    public override bool IsGuest() => true;

    /// <summary>Whoever knows the id owns the account, so it is a secret, and never comes from the game's seeded random source.</summary>
    private static string MakeGuestId()
    {
        string id = RandomNumberGenerator.GetHexString(GuestIdLength, lowercase: true);
        SecretStore.Set(GuestIdKey, id);
        return id;
    }
}
