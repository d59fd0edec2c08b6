/// <summary>A name in a table is the key of a text, or else the text itself.</summary>
internal static class TableText
{
    public static string Of(string? name) => Language.TryGetText(name, out string? text) ? text : name ?? "";
}
