/// <summary>A base class that scripts of another module inherit a field and a method from.</summary>
public abstract class View
{
    protected SceneObject? sceneObject;

    protected void OnDestroyed() => Debug.Log($"sample: {sceneObject!.Name} destroyed");
}
