/// <summary>A base class that scripts may give their plugins.</summary>
public class BuiltInPlugin
{
    public virtual void __Init(object? context)
    {
    }
}
