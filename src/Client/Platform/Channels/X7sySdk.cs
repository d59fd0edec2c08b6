namespace x7sysdk;

/// <summary>Starts this channel's SDK. Empty in this build.</summary>
[ForScripts]
public static class X7sySdk
{
    public static void Initialize()
    {
    }
}
