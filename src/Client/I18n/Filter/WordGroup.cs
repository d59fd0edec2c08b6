/// <summary>The listed words that begin with one character, each without that character, in the order of their list.</summary>
public sealed class WordGroup
{
    private readonly List<string> groupList = [];

    public void Add(string word) => groupList.Add(word);

    public int Count() => groupList.Count;

    public string GetWord(int index) => groupList[index];
}
