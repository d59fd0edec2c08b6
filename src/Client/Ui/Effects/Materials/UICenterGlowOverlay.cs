using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>Lays a round gradient over the graphic beside it, from the first colour in its middle to the second at its edge.</summary>
public sealed class UICenterGlowOverlay : MeshEffect
{
    [Authored]
    internal Color _GradientColor1 = Color.Black;

    [Authored]
    internal Color _GradientColor2 = Color.Black;

    [Authored]
    internal float _GradientOpacity = 1;

    [Authored]
    internal Vector4 _GradientScaleOffset = new(1, 1, 0, 0);

    private Graphic? _graphic;

    public override void Created() => _graphic = this.Get<Graphic>();

    public override void Enabled()
    {
        if (_graphic == null)
            return;

        Material? material = UiShaders.NewMaterialOrNone(UiShaders.CenterGlow);
        _graphic.Material = material;
        material?.SetColor(nameof(_GradientColor1), _GradientColor1);
        material?.SetColor(nameof(_GradientColor2), _GradientColor2);
        material?.SetFloat(nameof(_GradientOpacity), _GradientOpacity);
        material?.SetVector(nameof(_GradientScaleOffset), _GradientScaleOffset);
    }

    public override void Modify(MeshBuilder mesh) => ModifyMesh(mesh);

    /// <summary>The material does all the work.</summary>
    [ForScripts]
    public void ModifyMesh(MeshBuilder mesh)
    {
    }
}
