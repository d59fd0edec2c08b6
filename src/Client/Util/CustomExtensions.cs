/// <summary>Small text comparisons.</summary>
public static class CustomExtensions
{
    /// <exception cref="InvalidCastException">A value is no text.</exception>
    public static bool EqualsAny(this string? s, params object?[] values) => values.Cast<string?>().Contains(s);
}
