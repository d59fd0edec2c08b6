using Engine.Scene;

/// <summary>Moves its object under the global canvas when it is made.</summary>
public sealed class GlobalCanvasLayout : Component
{
    public override void Created() => Transform.SetParent(CanvasSingleton.GetCanvas(), keepWorld: false);
}
