/// <summary>What the login page must know about WeChat and QQ.</summary>
public static class PlatformUtil
{
    public static string WXAppID => KeySettings.Current.WeChatAppId;

    public static string QQAppID => KeySettings.Current.QqAppId;

    public static bool IsWXInstalled() => false;

    public static bool NeedHideWXLoginButton() => Utils.IsIPhone() && !IsWXInstalled();
}
