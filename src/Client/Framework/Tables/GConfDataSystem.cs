namespace glib;

/// <summary>The store of the configuration tables.</summary>
// PENDING(GConfDataSystem): helper framework, next landing
public sealed partial class GConfDataSystem : IInitializable
{
    public void Initialize(object? context)
    {
    }
}
