/*
 * Calls an action on each element in order, until one call raises.
 */
namespace JSONPP;

/// <summary>Walks sequences.</summary>
[ForScripts]
public static class Extensions
{
    public static void ForEach<T>(this IEnumerable<T> ie, Action<T> action)
    {
        foreach (T element in ie)
            action(element);
    }
}
