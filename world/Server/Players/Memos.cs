using Pbdef;

namespace Velquin.Server;

/// <summary>What the server remembers of a player where the data has no field for it.</summary>
internal static class Memos
{
    public static string? Memo(this UserData data, string key) =>
        data.CommonKeyValueStr?.Data.FirstOrDefault(pair => pair.Key == key)?.Value;

    /// <summary>Null forgets it.</summary>
    public static void SetMemo(this UserData data, string key, string? value)
    {
        data.CommonKeyValueStr ??= new();
        var pairs = data.CommonKeyValueStr.Data;
        if (pairs.FirstOrDefault(pair => pair.Key == key) is { } old)
            pairs.Remove(old);
        if (value != null)
            pairs.Add(new KeyValuePairStringString { Key = key, Value = value });
    }
}
