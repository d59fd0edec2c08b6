using static CommonLibInitializer;

/// <summary>Has the field for its owner at another place than a <see cref="View"/>.</summary>
public sealed class Partner
{
    public Counter? counter;
    public SceneObject? sceneObject;

    public string Name => sceneObject!.Name;

    public void OnFrame() => Tell("partner frame");
}
