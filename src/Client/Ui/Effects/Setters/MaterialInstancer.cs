using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Gives the graphic beside it a copy of its material, which can be changed without changing others.</summary>
public sealed class MaterialInstancer : Component
{
    public override void Created() => ResetMaterialToNew();

    public void ResetMaterialToNew()
    {
        if (this.Get<Graphic>() is { Material: { } shared } graphic)
            graphic.Material = new Material(shared);
    }
}
