using System.Collections;

/// <summary>Fills named placeholders such as "{name}" from a table.</summary>
public static class StringTemplate
{
    public static string Parse(string tpl, IDictionary ht)
    {
        foreach (DictionaryEntry entry in ht)
            tpl = tpl.Replace($"{{{entry.Key}}}", entry.Value?.ToString());
        return tpl;
    }
}
