/// <summary>Lets a toggle grey a tree of widgets.</summary>
public sealed class GreyDemo : ScriptComponent
{
    public SceneObject Things = null!;

    public bool IsGrey
    {
        get;
        set => Utils.SetGreyStatusRecursively(Things, colorful: !(field = value));
    }
}
