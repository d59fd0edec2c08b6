namespace glib;

/// <summary>
/// Carries a ref or out argument to a replacement and back. T is the argument's own type for value types, and object for all others.
/// </summary>
public sealed class RefOutParam<T>(T value)
{
    public T value = value;
}
