namespace glib;

/// <summary>Lends the argument arrays of replaced calls. Any thread: network code can be replaced too.</summary>
public static class ObjectArrayPools
{
    private static readonly Lock Gate = new();
    private static IPool current = new QueuePool();

    public static object?[] New(int length)
    {
        lock (Gate)
            return current.New(length);
    }

    public static void Delete(object?[] objs)
    {
        Array.Clear(objs);
        lock (Gate)
            current.Delete(objs);
    }

    public static void SetDefault() => SetCurrent(new DefaultPool());

    public static void SetCurrent(IPool pool)
    {
        lock (Gate)
            current = pool;
    }

    /// <summary>A way of keeping spare arrays. It is only ever called by one thread at a time.</summary>
    public interface IPool
    {
        object?[] New(int length);

        void Delete(object?[] objs);
    }

    /// <summary>Keeps nothing.</summary>
    public sealed class DefaultPool : IPool
    {
        object?[] IPool.New(int length) => new object?[length];

        void IPool.Delete(object?[] objs)
        {
        }
    }

    /// <summary>One first-in first-out queue for each length from 1 to <see cref="MaxLength"/>.</summary>
    public sealed class QueuePool : IPool
    {
        public const int MaxLength = 20;

        private readonly Queue<object?[]>?[] Pools = new Queue<object?[]>?[MaxLength];

        object?[] IPool.New(int length) => Pools[length - 1] is { Count: > 0 } spares ? spares.Dequeue() : new object?[length];

        void IPool.Delete(object?[] objs) => (Pools[objs.Length - 1] ??= new()).Enqueue(objs);
    }

    /// <summary>One list for all lengths, in which a taken array leaves a gap for the next one that comes back.</summary>
    public sealed class ListPool : IPool
    {
        private readonly List<object?[]?> objs = [];

        object?[] IPool.New(int length)
        {
            for (int i = 0; i < objs.Count; i++)
            {
                if (objs[i] is { } spare && spare.Length == length)
                {
                    objs[i] = null;
                    return spare;
                }
            }
            return new object?[length];
        }

        void IPool.Delete(object?[] v)
        {
            int gap = objs.IndexOf(null);
            if (gap >= 0)
                objs[gap] = v;
            else
                objs.Add(v);
        }
    }
}
