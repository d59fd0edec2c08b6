namespace glib;

/// <summary>A service that does nothing when it is constructed and is started by a call of its own.</summary>
public interface IInitializable
{
    void Initialize(object? context);
}
