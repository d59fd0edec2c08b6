using Engine;

/// <summary>The client's one filter of sensitive words. Its lists begin to load at the first use; till then it lets all pass.</summary>
public static class SystemUtil
{
    private const char Mask = '*';

    private static FilterWord? m_FilterWord;

    static SystemUtil() => GameLoop.Resetting += () => m_FilterWord = null;

    public static FilterWord filterWord => m_FilterWord ??= new FilterWord();

    public static string Filter(string str)
    {
        filterWord.SourceText = str;
        return filterWord.Filter(Mask);
    }

    public static string ChatFilter(string str)
    {
        filterWord.SourceText = str;
        return filterWord.ChatFilter(Mask);
    }

    public static bool IsInvaild(string str) => Filter(str) != str;

    public static bool IsChatInvaild(string str) => ChatFilter(str) != str;
}
