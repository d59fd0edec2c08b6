using System.Text;

namespace JSONPP;

/// <summary>Indents compact JSON for logs and debug views. It does not check what it is given.</summary>
public static class JsonPrettyPrinter
{
    private const string INDENT_STRING = "    ";

    /// <summary>While off, texts pass unchanged.</summary>
    public static bool enabled = true;

    /// <exception cref="ArgumentException">More brackets close than have opened.</exception>
    public static string FormatJson(string str)
    {
        if (!enabled)
            return str;

        var output = new StringBuilder();
        int depth = 0;
        bool quoted = false, escaped = false;
        foreach (char letter in str)
        {
            quoted ^= letter == '"' && !escaped;
            escaped = letter == '\\' && !escaped;

            if (!quoted && letter is '}' or ']')
                NewLine(output, --depth);
            output.Append(letter);
            if (quoted)
                continue;

            if (letter is '{' or '[' or ',')
                NewLine(output, letter == ',' ? depth : ++depth);
            else if (letter == ':')
                output.Append(' ');
        }
        return output.ToString();
    }

    private static void NewLine(StringBuilder output, int depth) => output.Append('\n').Insert(output.Length, INDENT_STRING, depth);
}
