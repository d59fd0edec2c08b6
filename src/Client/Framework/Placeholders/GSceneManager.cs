namespace glib;

/// <summary>A service without work of its own. Scenes are loaded through the engine.</summary>
[ForScripts]
public sealed class GSceneManager : Singleton<GSceneManager>, ILifeControllable
{
    public void Initialize(object? context)
    {
    }

    public void Dispose()
    {
    }
}
