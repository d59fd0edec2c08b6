/// <summary>A developer's account.</summary>
public sealed class PlatformUserDataDebug : LoginUserDataBase
{
    public string? OpenId { get; set; }
}
