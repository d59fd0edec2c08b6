using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Settings of a <see cref="LayerEffect"/> for scripts. It leaves the mesh as it is until one of them replaces that step.
/// </summary>
public sealed class LayerEffectMeshModifier : MeshEffect
{
    /// <summary>Not the component's own flag, which is <see cref="Component.IsEnabled"/>.</summary>
    [Authored("_enabled")]
    public new bool Enabled { get; set; }

    [Authored("_extrudePixelCount")]
    public Vector2 ExtrudePixelCount { get; set; }

    public override void Modify(MeshBuilder mesh)
    {
    }
}
