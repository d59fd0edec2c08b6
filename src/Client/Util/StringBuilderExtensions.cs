using System.Text;

internal static class StringBuilderExtensions
{
    /// <summary>
    /// Joins the texts of the values, with the builder as scratch space. It works behind what the builder already holds,
    /// so a value's own text conversion may use the same builder.
    /// </summary>
    public static string Concat(this StringBuilder scratch, ReadOnlySpan<object?> values, string prefix = "")
    {
        int start = scratch.Length;
        try
        {
            scratch.Append(prefix);
            foreach (object? value in values)
                scratch.Append(value?.ToString());
            return scratch.ToString(start, scratch.Length - start);
        }
        finally
        {
            scratch.Length = start;
        }
    }
}
