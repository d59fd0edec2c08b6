/// <summary>Counts sequences for scripts.</summary>
public static class EnumExtension
{
    public static int EnumCounter<T>(this IEnumerable<T> container) => container.Count();
}
