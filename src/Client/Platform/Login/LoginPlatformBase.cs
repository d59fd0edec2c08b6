/*
 * Gives each member of ILoginPlatform a default except LoginPlatformType, which a subclass must
 * supply. User data and the frozen flag lie in protected fields that subclasses share.
 */
using Pbdef;

/// <summary>The base of every login platform; it does nothing but keep user data and open web addresses.</summary>
public abstract class LoginPlatformBase : ILoginPlatform
{
    protected LoginUserDataBase? _userDataCache;
    /// <summary>
    /// Nothing here reads it: a subclass must check it for Freeze to have an effect.
    /// </summary>
    protected bool frozen;

    public abstract LoginPlatform LoginPlatformType { get; }

    public virtual string GetLoginFailTipsKey(bool isCancel) => "";

    public virtual void InitializePlatform()
    {
    }

    public virtual void DestroyPlatform()
    {
    }

    /// <summary>
    /// Calls neither callback, so a caller of a platform that does not override it hears nothing
    /// back.
    /// </summary>
    public virtual void Login(Action<LoginUserDataBase>? onSuccess, Action<bool, string>? onFail, bool isUseLocalRecord)
    {
    }

    public virtual void PostProcessLoginFail()
    {
    }

    public virtual void Logout()
    {
    }

    public virtual LoginPlatformData? CreateLoginForm(LoginUserDataBase userData) => null;

    public virtual void FulfilLoginRequestForm(LoginPlatformData form)
    {
    }

    public virtual void OpenUrl(string url) => Utils.OpenUrl(url);

    /// <summary>
    /// Replaces what was kept; null clears it.
    /// </summary>
    public virtual void StoreUserData(LoginUserDataBase? userData) => _userDataCache = userData;

    public virtual LoginUserDataBase? RetrieveUserData() => _userDataCache;

    public virtual bool IsGuest() => false;

    public virtual void Freeze() => frozen = true;

    public virtual void Unfreeze() => frozen = false;
}
