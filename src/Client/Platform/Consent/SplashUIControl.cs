using Engine.Scene;

/// <summary>The one splash screen: a new one removes the one before it.</summary>
public sealed class SplashUIControl : Component
{
    public static SplashUIControl? Instance;

    public SceneObject? Splash;
    public SceneObject? Progress;

    public override void Created()
    {
        if (Instance != null)
        {
            Destroy(Instance.Owner);
            GC.Collect();
        }
        Instance = this;
    }
}
