namespace x7sysdk;

/// <summary>Starts this channel's SDK. Empty in this build; a script may supply it.</summary>
public static class X7sySdk
{
    public static void Initialize()
    {
    }
}
