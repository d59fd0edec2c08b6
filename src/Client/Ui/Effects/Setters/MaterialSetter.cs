using Engine.Graphics;
using Engine.Scene;

/// <summary>Sets the queue of its renderer's own material once, and removes itself.</summary>
public sealed class MaterialSetter : Component
{
    /// <summary>-1 leaves it to the shader.</summary>
    public int renderQueue = -1;

    public override void Created()
    {
        this.Get<Renderer>()?.Material.Queue = renderQueue;
        Destroy(this);
    }
}
