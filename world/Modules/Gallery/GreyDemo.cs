/// <summary>Lets a toggle grey a tree of widgets.</summary>
public sealed class GreyDemo : ScriptComponent
{
    public SceneObject Things = null!;

    public bool IsGrey
    {
        get;
        set
        {
            field = value;
            Utils.SetGreyStatusRecursively(Things, colorful: !value);
        }
    }
}
