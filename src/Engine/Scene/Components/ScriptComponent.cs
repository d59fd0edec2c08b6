namespace Engine.Scene;

/// <summary>Base of components written in script modules: it forwards the hooks to the names that scripts know.</summary>
public abstract class ScriptComponent : Component
{
    public sealed override void Created() => OnCreate();

    public sealed override void Enabled() => OnEnabled();

    public sealed override void FirstFrame() => OnStart();

    public sealed override void EachFrame() => OnFrame();

    public sealed override void Disabled() => OnDisabled();

    public sealed override void Destroying() => OnDestroyed();

    public virtual void OnCreate()
    {
    }

    public virtual void OnEnabled()
    {
    }

    public virtual void OnStart()
    {
    }

    public virtual void OnFrame()
    {
    }

    public virtual void OnDisabled()
    {
    }

    public virtual void OnDestroyed()
    {
    }
}
