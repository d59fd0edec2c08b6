namespace glib;

/// <summary>Marks what can be registered with the <see cref="GModuleManager"/>.</summary>
public interface IGameModule;
