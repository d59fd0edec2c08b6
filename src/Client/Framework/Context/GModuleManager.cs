/*
 * Creates one root object in Initialize, hangs a new object named after the module's type under it
 * for each AddModule call, and destroys the root in Dispose.
 */
using Engine;
using Engine.Scene;

namespace glib;

/// <summary>Shows the registered modules as scene objects under one root that survives scene loads.</summary>
public sealed class GModuleManager : Singleton<GModuleManager>
{
    private SceneObject? _moduleRoot;

    public void Initialize(object? context)
    {
        // A repeated call keeps the root and what hangs under it.
        if (_moduleRoot != null)
            return;
        _moduleRoot = new SceneObject("_ModuleRoot_");
        _moduleRoot.KeepAcrossScenes();
    }

    public void Dispose()
    {
        EngineObject.Destroy(_moduleRoot);
        // Lets a later Initialize build a new root.
        _moduleRoot = null;
    }

    public void AddModule(IGameModule module)
    {
        if (_moduleRoot == null)
            throw new InvalidOperationException("The module manager has not been initialized.");
        new SceneObject("_m_" + module.GetType().Name).Transform.Parent = _moduleRoot.Transform;
    }
}
