namespace glib;

/// <summary>A service with a start and an end.</summary>
public interface ILifeControllable : IInitializable, IDisposable;
