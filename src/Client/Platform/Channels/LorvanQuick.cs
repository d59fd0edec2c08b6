namespace quickgame;

/// <summary>Starts this channel's SDK. Empty in this build; a script may supply it.</summary>
public static class LorvanQuick
{
    public static void Initialize()
    {
    }
}
