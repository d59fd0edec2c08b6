namespace junhaisdk;

/// <summary>Starts this channel's SDK. Empty in this build.</summary>
[ForScripts]
public static class JunHaiSdk
{
    public static void Initialize()
    {
    }
}
