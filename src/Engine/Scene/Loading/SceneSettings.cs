namespace Engine.Scene;

/// <summary>What a scene file says beside its objects.</summary>
[Authored]
public sealed class SceneSettings
{
    [Authored]
    public bool FogOn { get; set; }

    [Authored]
    public Color FogColor { get; set; } = new(0.5f, 0.5f, 0.5f, 1);

    [Authored]
    public Color AmbientColor { get; set; } = new(1, 1, 1, 1);
}
