/// <summary>A script that drives one object of a template. The template fills its public fields.</summary>
public abstract class Part
{
    /// <summary>Null once the object is destroyed, like every other field: a late answer must look here first.</summary>
    public SceneObject sceneObject = null!;

    public bool IsShown { get => sceneObject.Active; set => sceneObject.Active = value; }

    /// <summary>The scripts of that class on the children of an object, in their order.</summary>
    public static T[] Below<T>(Transform parent) where T : Part =>
        [.. Enumerable.Range(0, parent.ChildCount).Select(index => On<T>(parent.Child(index).Owner))];

    public static T On<T>(SceneObject owner) where T : Part
    {
        IlBehaviourAdapter host = owner.Get<IlBehaviourAdapter>()!;
        host.Init();
        return (T)host.ILInstance!;
    }
}
