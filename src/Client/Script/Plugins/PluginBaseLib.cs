/// <summary>A base class for libraries.</summary>
[ForScripts]
public class PluginBaseLib : BuiltInPlugin
{
    public override void __Init(object? context)
    {
    }
}
