using System.Security.Cryptography;
using Engine;
using Engine.Platform;
using Pbdef;

/// <summary>Logs in without a question. The account belongs to the client's data folder: another folder is another player.</summary>
public sealed class LoginPlatformGuest : LoginPlatformBase
{
    private const string GuestIdKey = UserDataKey.guest_id;
    private const int GuestIdLength = 32;

    // Holds for this run, in which each login tries to store it.
    private static string? _unsavedId;

    private readonly PlatformUserDataGuest _userData = new();

    static LoginPlatformGuest() => GameLoop.Resetting += () => _unsavedId = null;

    /// <summary>False while the account can be neither read nor written: the next start will not know this guest.</summary>
    public static bool IsRemembered => _unsavedId == null;

    public override LoginPlatform LoginPlatformType => LoginPlatform.Guest;

    public override void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord) =>
        onSuccess?.Invoke(_userData);

    public override LoginPlatformData CreateLoginForm(LoginUserDataBase userData) => new() { LoginPlatform = LoginPlatform.Guest };

    /// <summary>Names this folder's guest, unless the form has one.</summary>
    public override void FulfilLoginRequestForm(LoginPlatformData form)
    {
        if (form.GuestId == "")
            form.GuestId = GuestId();
    }

    public override bool IsGuest() => true;

    /// <summary>Whoever knows the id owns the account, so it is a secret, and never comes from the game's seeded random source.</summary>
    private static string GuestId()
    {
        string id = _unsavedId ?? RandomNumberGenerator.GetHexString(GuestIdLength, lowercase: true);
        bool isStored = SecretStore.GetOrSet(GuestIdKey, ref id);
        _unsavedId = isStored ? null : id;
        return id;
    }
}
