using Engine.Graphics;
using Engine.UI;

namespace Engine.Particles;

/// <summary>The place in a canvas of the particle systems below it. Like them, it draws nothing.</summary>
public sealed class UiParticles : Graphic
{
    /// <summary>Canvas units for each unit of the systems.</summary>
    public float Scale = 1;

    public UiParticles() => TakesPointer = false;

    public override void FillMesh(MeshBuilder mesh) => mesh.Clear();
}
