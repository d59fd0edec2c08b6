/// <summary>Reports rewards. Empty in this build.</summary>
[ForScripts]
public static class DoruvivRewardHelper
{
    public static void Report(IEnumerable<KeyValuePair<string, string>>? form)
    {
    }
}
