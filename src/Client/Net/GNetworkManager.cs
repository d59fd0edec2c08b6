namespace glib;

/// <summary>The link to the game server, which all sessions share.</summary>
// PENDING(GNetworkManager)
public sealed class GNetworkManager : Singleton<GNetworkManager>, ILifeControllable
{
    public void Initialize(object? context)
    {
    }

    public void Dispose()
    {
    }
}
