using System.Text;

/// <summary>Reads and writes tables of "key = value" lines, in which a backslash and an n stand for a line break.</summary>
public static class TextParser
{
    private const string newlineString = "\\n";

    private static readonly char[] newlineCharacters = ['\r', '\n'];

    /// <summary>Adds the pairs of the text. Lines without "=" are skipped; of a repeated key the later value counts.</summary>
    /// <param name="deleteComments">Whether "//" ends a value.</param>
    public static void Parse(string text, ref Dictionary<string, string> dictionary, bool deleteComments = false)
    {
        foreach (string line in text.Split(newlineCharacters, StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.Split('=', 2, StringSplitOptions.TrimEntries) is not [string key, string value])
                continue;

            if (deleteComments)
                value = value.Split("//", StringSplitOptions.RemoveEmptyEntries).FirstOrDefault("").Trim();
            if (dictionary.ContainsKey(key))
                Debug.LogError("Repeated key: " + key);
            dictionary[key] = value.Replace(newlineString, Environment.NewLine);
        }
    }

    public static void ToString(Dictionary<string, string> dictionary, out string text, bool deleteComments = false)
    {
        var lines = new StringBuilder();
        foreach ((string key, string value) in dictionary)
            lines.Append($"{key} = {value.Replace(Environment.NewLine, newlineString)}\n");
        text = lines.ToString();
    }
}
