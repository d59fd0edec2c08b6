namespace glib;

/// <summary>A service without work of its own. Tables live in <see cref="GConfDataSystem"/>.</summary>
[ForScripts]
public sealed class GConfigManager : Singleton<GConfigManager>, ILifeControllable
{
    public void Initialize(object? context)
    {
    }

    public void Dispose()
    {
    }
}
