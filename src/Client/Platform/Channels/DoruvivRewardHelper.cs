/// <summary>Empty in this build; a script may supply the report.</summary>
public static class DoruvivRewardHelper
{
    public static void Report(IEnumerable<KeyValuePair<string, string>>? form)
    {
    }
}
