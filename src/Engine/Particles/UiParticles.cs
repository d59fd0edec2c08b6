using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

namespace Engine.Particles;

/// <summary>Has the particle systems at and below its object drawn like graphics: in their place in the canvas, masked and faded.</summary>
public sealed class UiParticles : Graphic
{
    public UiParticles() => TakesPointer = false;

    /// <summary>Canvas units for each unit of the systems.</summary>
    [Authored]
    public float Scale { get; set => SetShape(ref field, value); } = 1;

    public override void FillMesh(MeshBuilder mesh)
    {
        mesh.Clear();

        // Particles that stand still must follow a new scale too.
        foreach (ParticleSystem system in this.GetAllBelow<ParticleSystem>())
            DrawList.Shared.MarkMoved(system.Transform);
    }
}
