namespace glib;

/// <summary>Loads the script modules.</summary>
// PENDING(GPluginSystem)
public sealed class GPluginSystem : IInitializable
{
    public void Initialize(object? context)
    {
    }
}
