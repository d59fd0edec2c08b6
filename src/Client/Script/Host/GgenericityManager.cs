using glib;

/// <summary>Container helpers for scripts. Its start has nothing to prepare: the runtime makes every generic type on demand.</summary>
public sealed class GgenericityManager : ILifeControllable
{
    public void Initialize(object? context)
    {
    }

    public void Dispose()
    {
    }

    /// <summary>Copies a repeated field of a message.</summary>
    public static List<T>? ToListByRepeat<T>(IEnumerable<T>? repeated) => repeated?.ToList();
}
