namespace glib;

/// <summary>The argument array of a call without arguments, in a form that fits a <c>using</c>.</summary>
public readonly struct EmptyObjs : IDisposable
{
    public static readonly object?[] Emptys = [];

    public object?[] objs => Emptys;

    public void Dispose()
    {
    }
}
