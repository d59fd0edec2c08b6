/// <summary>The shared pool of lists of one element type. Lists come back empty.</summary>
public static class ListPool<T>
{
    private static readonly ObjectPool<List<T>> _listPool = new(null, Clear);

    public static List<T> Get() => _listPool.Get();

    public static void Release(List<T> toRelease) => _listPool.Release(toRelease);

    private static void Clear(List<T> list) => list.Clear();
}
