namespace glib;

/// <summary>An argument array of exact length, borrowed from <see cref="ObjectArrayPools"/> until it is disposed.</summary>
public readonly struct Objects : IDisposable
{
    // The pool's own operations can be replaced, and their stubs need an array too: those get a plain one.
    [ThreadStatic] private static bool _insidePool;

    private readonly bool _borrowed;

    public readonly object?[] objs;

    public Objects(params ReadOnlySpan<object?> values)
    {
        this = OfLength(values.Length);
        values.CopyTo(objs);
    }

    private Objects(object?[] array, bool borrowed)
    {
        objs = array;
        _borrowed = borrowed;
    }

    /// <summary>An empty array for the caller to fill.</summary>
    public static Objects OfLength(int length)
    {
        if (length == 0)
            return new Objects(HotfixUtils.EmptyObj, borrowed: false);
        if (_insidePool || length > ObjectArrayPools.QueuePool.MaxLength)
            return new Objects(new object?[length], borrowed: false);

        _insidePool = true;
        try
        {
            return new Objects(ObjectArrayPools.New(length), borrowed: true);
        }
        finally
        {
            _insidePool = false;
        }
    }

    public void Dispose()
    {
        if (!_borrowed)
            return;

        _insidePool = true;
        try
        {
            ObjectArrayPools.Delete(objs);
        }
        finally
        {
            _insidePool = false;
        }
    }
}
