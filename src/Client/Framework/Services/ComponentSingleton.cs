using Engine;
using Engine.Scene;

/// <summary>A component that registers itself when the engine creates it; the one created last counts. It never creates itself.</summary>
public abstract class ComponentSingleton<T> : Component where T : ComponentSingleton<T>
{
    private static T? _instance;

    /// <summary>Null before the component exists and once it is destroyed.</summary>
    public static T? Instance => _instance.OrNull();

    public sealed override void Created() => OnAwake();

    public override void Destroying()
    {
    }

    public virtual void ClearDataAndStatus()
    {
    }

    protected virtual void OnAwake()
    {
        _instance = (T)this;
        ClearDataAndStatus();
    }
}
