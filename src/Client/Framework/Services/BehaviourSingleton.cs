using Engine.Scene;

/// <summary>A component that is created when it is asked for and survives scene loads. A second one removes its own object.</summary>
public abstract class BehaviourSingleton<T> : Component where T : Component, new()
{
    private static T? _instance;

    public static T Instance
    {
        get
        {
            if (_instance == null)
                _instance = SceneObject.FindFirst<T>() ?? new SceneObject().Add<T>();
            return _instance;
        }
    }

    public override void Created()
    {
        Owner.KeepAcrossScenes();
        if (_instance == null)
            _instance = this as T;
        else if (_instance != this)
            Destroy(Owner);
    }
}
