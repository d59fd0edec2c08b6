using Engine.Scene;

namespace glib;

/// <summary>A component whose two hooks are there for scripts to replace.</summary>
public sealed class GUILayerManager : Component
{
    public override void Created()
    {
    }

    public override void EachFrame()
    {
    }
}
