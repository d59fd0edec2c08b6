using Engine.Graphics;

namespace Engine.UI;

/// <summary>Four copies of the graphic behind it, one towards each corner.</summary>
public class OutlineEffect : OffsetEffect
{
    public override void Modify(MeshBuilder mesh) => AddCopies(mesh, [new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)]);
}
