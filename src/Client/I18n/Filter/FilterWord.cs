using glib;

/// <summary>
/// Masks listed words in what players type, whatever their case or width. A word that ends in a Latin letter counts only
/// where no further one follows. There is a general list and one for the chat; both load when the filter is made.
/// </summary>
public sealed class FilterWord
{
    private const int FullWidthOffset = 0xFEE0;

    private readonly WordGroup?[] MEMORYLEXICON = new WordGroup[char.MaxValue + 1];
    private readonly WordGroup?[] CHATMEMORYLEXICON = new WordGroup[char.MaxValue + 1];
    private string _normalised = "";
    private int cursor;

    public FilterWord()
    {
        LoadList("dirtywords", text =>
        {
            AllFilterWord = text;
            LoadBannerMessage(text, MEMORYLEXICON);
        });
        LoadList("chatsensitivewords", text =>
        {
            ChatFilterWord = text;
            LoadBannerMessage(text, CHATMEMORYLEXICON);
        });
    }

    /// <summary>The text of the general list's file.</summary>
    public string? AllFilterWord { get; set; }

    /// <summary>The text of the chat list's file.</summary>
    public string? ChatFilterWord { get; set; }

    /// <summary>The text to filter.</summary>
    public string? SourceText
    {
        get;
        set
        {
            field = value;
            _normalised = ToDBC(value ?? "");
        }
    } = "";

    /// <summary>Everything that has been masked so far, as it was typed.</summary>
    public List<string> IllegalWords { get; } = [];

    public string Filter(char replaceChar) => Mask(MEMORYLEXICON, replaceChar);

    public string ChatFilter(char replaceChar) => Mask(CHATMEMORYLEXICON, replaceChar);

    /// <summary>The text in lower case and with full-width forms made narrow. Every character keeps its place.</summary>
    public string ToDBC(string input) => string.Create(input.Length, input, static (output, input) =>
    {
        for (int i = 0; i < input.Length; i++)
        {
            output[i] = char.ToLowerInvariant(input[i] switch
            {
                '\u3000' => ' ',
                >= '\uFF01' and <= '\uFF5E' => (char)(input[i] - FullWidthOffset),
                _ => input[i],
            });
        }
    });

    /// <summary>Whether the rest of a listed word follows the character at which the filter stands.</summary>
    public bool Check(string blackWord)
    {
        ReadOnlySpan<char> rest = _normalised.AsSpan(Math.Min(cursor + 1, _normalised.Length));
        if (blackWord == "" || !rest.StartsWith(blackWord))
            return false;
        return !(isAlphabet(blackWord[^1]) && rest.Length > blackWord.Length && isAlphabet(rest[blackWord.Length]));
    }

    /// <summary>Enters a list of one word a line into an index. Words of one character never match.</summary>
    public void LoadBannerMessage(string text, WordGroup?[] index)
    {
        foreach (string word in ToDBC(text).Replace("\r", "").Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            WordGroup group = index[word[0]] ??= new WordGroup();
            if (word.Length > 1)
                group.Add(word[1..]);
        }
    }

    /// <summary>Does nothing: the lists load by themselves.</summary>
    [ForScripts]
    public void LoadDictionary()
    {
    }

    public bool isCHS(char character) => character is >= '\u4E00' and <= '\u9FA5';

    public bool isNum(char character) => char.IsAsciiDigit(character);

    public bool isAlphabet(char character) => char.IsAsciiLetter(character);

    private static void LoadList(string name, Action<string> loaded) =>
        RoutineProxy.StartWithoutStop(VersionedFile.ReadText($"UpdateRes/SensitiveWords/{name}.txt", loaded));

    private string Mask(WordGroup?[] index, char replaceChar)
    {
        char[] output = [.. SourceText ?? ""];
        for (cursor = 0; cursor < output.Length; cursor++)
        {
            if (MatchLength(index[_normalised[cursor]]) is not 0 and int length)
            {
                IllegalWords.Add(new string(output, cursor, length));
                output.AsSpan(cursor, length).Fill(replaceChar);
                cursor += length - 1;
            }
        }
        return new string(output);
    }

    private int MatchLength(WordGroup? group)
    {
        for (int i = 0; i < group?.Count(); i++)
        {
            if (Check(group.GetWord(i)))
                return group.GetWord(i).Length + 1;
        }
        return 0;
    }
}
