namespace yiyuansdk;

/// <summary>Starts this channel's SDK. Empty in this build.</summary>
[ForScripts]
public static class YiYuanSdk
{
    public static void Initialize()
    {
    }
}
