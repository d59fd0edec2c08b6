namespace glib;

/// <summary>How a table is indexed: its entry in the scheme file, "key field;mode;".</summary>
/// <param name="IndexesKey">The mode "M": an index by the key field, which is a <c>uint</c>.</param>
/// <param name="TextField">The mode "M/S/field": an index by that text field instead.</param>
internal readonly record struct TableScheme(string KeyField, bool IndexesKey, string? TextField)
{
    public static TableScheme Default { get; } = Parse(";M;");

    public static TableScheme Parse(string value)
    {
        string[] parts = value.Split(';');
        string mode = parts.ElementAtOrDefault(1) ?? "";
        return new(parts[0] == "" ? "Id" : parts[0], mode == "M", mode.Split('/') is [['M', ..], "S", string field] ? field : null);
    }
}
