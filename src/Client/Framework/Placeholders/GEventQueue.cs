namespace glib;

/// <summary>A service without work of its own.</summary>
[ForScripts]
public sealed class GEventQueue : ILifeControllable
{
    public void Initialize(object? context)
    {
    }

    public void Dispose()
    {
    }
}
