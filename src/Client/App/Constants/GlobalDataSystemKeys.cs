/// <summary>Keys of the global data store.</summary>
public static class GlobalDataSystemKeys
{
    public const string LorvanSdkSwitchAccountAndLogin = "LorvanSdkSwitchAccountAndLogin";
    public const string QuickSdkSwitchAccountAndLogin = "QuickSdkSwitchAccountAndLogin";
}
