/// <summary>A base class for plugins.</summary>
[ForScripts]
public class BuiltInPlugin
{
    public virtual void __Init(object? context)
    {
    }
}
