/// <summary>Counts sequences.</summary>
[ForScripts]
public static class EnumExtension
{
    /// <summary>
    /// A lazy sequence is run to its end; null raises.
    /// </summary>
    public static int EnumCounter<T>(this IEnumerable<T> container) => container.Count();
}
