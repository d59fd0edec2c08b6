namespace quickgame;

/// <summary>Starts this channel's SDK. Empty in this build.</summary>
[ForScripts]
public static class LorvanQuick
{
    public static void Initialize()
    {
    }
}
