/// <summary>An account by phone number, which the login page fills in.</summary>
public sealed class PlatformUserDataMobilePhone : LoginUserDataBase
{
    public string? PhoneNumber { get; set; }
}
