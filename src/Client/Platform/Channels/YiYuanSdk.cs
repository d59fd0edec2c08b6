namespace yiyuansdk;

/// <summary>Starts this channel's SDK. Empty in this build; a script may supply it.</summary>
public static class YiYuanSdk
{
    public static void Initialize()
    {
    }
}
