/*
 * Offers the steps of a login as methods without effect, so calls in any order, with null user
 * data too, change no state.
 */
using Pbdef;

/// <summary>The stations of a login. All are empty.</summary>
[ForScripts]
public sealed class LoginMgr
{
    public void CheckOnPreChangeToLoginScene()
    {
    }

    public void DoCheckOnLoginSceneEstablished()
    {
    }

    public void OnAnyTimeTryToLogin(LoginPlatform loginType, bool readLocalAccount)
    {
    }

    public void OnEarlyPlatformLoginSuccess(LoginPlatform loginType, LoginUserDataBase? userData)
    {
    }

    public void OnPostPlatformLoginSuccess(LoginUserDataBase? userData)
    {
    }
}
