using Pbdef;

/// <summary>The platform while none is chosen.</summary>
public sealed class LoginPlatformNone : LoginPlatformBase
{
    public override LoginPlatform LoginPlatformType => LoginPlatform.None;
}
