/// <summary>A base class that scripts may give their libraries.</summary>
public class PluginBaseLib : BuiltInPlugin
{
    public override void __Init(object? context)
    {
    }
}
