using Engine.Graphics;
using Engine.UI;

/// <summary>Takes the pointer within its rectangle, and draws nothing.</summary>
public sealed class EmptyForRaycast : Graphic
{
    public override void FillMesh(MeshBuilder mesh) => mesh.Clear();
}
