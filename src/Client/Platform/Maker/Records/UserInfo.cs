namespace lorvansdk;

/// <summary>An account at the maker's SDK. The token is neither logged nor stored.</summary>
public sealed class UserInfo : ErrorMsg
{
    public string? uid;
    public string? userName;
    public string? token;
    public string? isGuest;
    public string? isRegAccount;
    public string? bindPhone;
    public string? bindEmail;
}
