/// <summary>The shared pool of one type. Objects come back as they were left.</summary>
public static class Pool<T> where T : new()
{
    private static readonly ObjectPool<T> _objectPool = new(null, null);

    public static T Get() => _objectPool.Get();

    public static void Release(T element) => _objectPool.Release(element);
}
