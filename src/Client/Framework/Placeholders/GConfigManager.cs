namespace glib;

/// <summary>A place in <see cref="G"/> that scripts can fill with behaviour; tables live in <see cref="GConfDataSystem"/>.</summary>
public sealed class GConfigManager : Singleton<GConfigManager>, ILifeControllable
{
    public void Initialize(object? context)
    {
    }

    public void Dispose()
    {
    }
}
