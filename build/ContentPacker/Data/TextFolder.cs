/*
 * Reads the text files into one sorted map from key to wordings, and writes that map out once per
 * language. Read hands each line that is neither blank nor a remark to Add, which checks its form,
 * its placeholders and that its key is new. Keys are unique across all files, and a wording's
 * place in its array is the place of its language in Languages.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Velquin.ContentPacker.Data;

/// <summary>
/// The folder "Texts": any number of files with lines "Key = 中文 || English", made into one table a language. Both wordings stand on one
/// line so that neither is forgotten; lines that begin with "#" are remarks.
/// </summary>
internal sealed partial class TextFolder
{
    public static readonly string[] Languages = ["Chinese", "English"];

    private readonly SortedDictionary<string, string[]> _wordings = new(StringComparer.Ordinal);

    /// <summary>
    /// Finds just the number: "{0}" and "{0:N2}" both give "0".
    /// </summary>
    [GeneratedRegex(@"(?<=\{)\d+(?=[,:}])")]
    private static partial Regex Placeholder { get; }

    public static string TablePath(string language) => $"UpdateRes/Localization/{language}/Language.txt";

    public void Read(string folder, MistakeList mistakes)
    {
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt", SearchOption.AllDirectories) : [];
        foreach (string file in files.Order(StringComparer.Ordinal))
        {
            foreach (var (index, line) in File.ReadLines(file).Select(line => line.Trim()).Index())
            {
                // Running each line by itself lets the rest be read after a bad one. Index counts
                // from 0, lines from 1.
                if (line is not ("" or ['#', ..]))
                    mistakes.Run(new(file, index + 1), () => Add(line));
            }
        }
    }

    public bool Has(string key) => _wordings.ContainsKey(key);

    public IEnumerable<(string Path, byte[] Content)> ToFiles() => Languages.Select((language, column) => (
        TablePath(language),
        Encoding.UTF8.GetBytes(string.Concat(_wordings.Select(text => $"{text.Key} = {text.Value[column]}\n")))));

    private static HashSet<string> PlaceholdersOf(string wording) => [.. Placeholder.Matches(wording).Select(match => match.Value)];

    private void Add(string line)
    {
        // Only the first "=" splits, so a wording may contain more of them. "||" must occur
        // exactly once, and neither the key nor a wording may be empty.
        if (line.Split('=', 2, StringSplitOptions.TrimEntries) is not [not "" and var key, var rest]
            || rest.Split("||", StringSplitOptions.TrimEntries) is not [not "" and var chinese, not "" and var english])
            throw new ContentException("a text is written as \"Key = 中文 || English\"");
        // Sets are compared, so order and repetition may differ: "{0} {1}" goes with "{1} {0}
        // {0}", but not with "{0}".
        if (!PlaceholdersOf(chinese).SetEquals(PlaceholdersOf(english)))
            throw new ContentException($"the wordings of \"{key}\" have different placeholders");
        if (!_wordings.TryAdd(key, [chinese, english]))
            throw new ContentException($"there is a text \"{key}\" already");
    }
}
