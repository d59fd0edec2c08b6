namespace glib;

/// <summary>A place in <see cref="G"/> that scripts can fill with behaviour; scenes are loaded through the engine.</summary>
public sealed class GSceneManager : Singleton<GSceneManager>, ILifeControllable
{
    public void Initialize(object? context)
    {
    }

    public void Dispose()
    {
    }
}
