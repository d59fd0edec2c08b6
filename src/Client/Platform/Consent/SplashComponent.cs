using Engine.Scene;

/// <summary>The pictures of a splash screen, for the script that shows them in turn.</summary>
public sealed class SplashComponent : Component
{
    public SceneObject[] Splashs = [];

    /// <summary>Seconds for each picture.</summary>
    public float ChangeTime = 3;
}
