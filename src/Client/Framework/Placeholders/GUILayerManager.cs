using Engine.Scene;

namespace glib;

/// <summary>A component with two empty hooks.</summary>
[ForScripts]
public sealed class GUILayerManager : Component
{
    public override void Created()
    {
    }

    public override void EachFrame()
    {
    }
}
