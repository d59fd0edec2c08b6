using System.Collections;

public static partial class Utils
{
    /// <param name="coverMain">Whether the merged table's value wins where both have the key.</param>
    public static void MergeHashtable(Hashtable? mainTable, Hashtable? mergeTable, bool coverMain) =>
        Merge(mainTable, mergeTable, coverMain);

    /// <inheritdoc cref="MergeHashtable"/>
    public static void MergeDictionary<T1, T2>(Dictionary<T1, T2>? mainDictionary, Dictionary<T1, T2>? mergeDictionary, bool coverMain)
        where T1 : notnull => Merge(mainDictionary, mergeDictionary, coverMain);

    /// <summary>A table of the arguments, which are keys and values in turn.</summary>
    public static Hashtable Hash(params object?[] args)
    {
        var table = new Hashtable(args.Length / 2);
        if (args.Length % 2 != 0)
        {
            Debug.LogError("Hash requires an even number of arguments!");
            return table;
        }

        for (int i = 0; i < args.Length; i += 2)
            table.Add(args[i]!, args[i + 1]);
        return table;
    }

    public static string[] MergeArray(string[] first, string[] second) => [.. first.Concat(second)];

    /// <summary>Calls the action with 0, 1, 2 and so on. A failure is logged and ends the walk.</summary>
    public static void IteratorHandle(int length, Action<int> act)
    {
        try
        {
            for (int i = 0; i < length; i++)
                act(i);
        }
        catch (Exception error)
        {
            Debug.LogError(error.Message);
        }
    }

    /// <summary>The object if it is of exactly that class, not of a derived one; else null.</summary>
    public static T? EnsureObject<T>(object? obj) where T : class => obj?.GetType() == typeof(T) ? (T)obj : null;

    private static void Merge(IDictionary? main, IDictionary? merged, bool coverMain)
    {
        if (main == null || merged == null || main == merged)
            return;

        foreach (DictionaryEntry entry in merged)
        {
            if (coverMain || !main.Contains(entry.Key))
                main[entry.Key] = entry.Value;
        }
    }
}
