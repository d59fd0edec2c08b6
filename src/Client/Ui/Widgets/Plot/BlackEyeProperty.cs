using System.Numerics;
using Engine.Graphics;
using Engine.UI;

/// <summary>Hands an animated value to the material of the black eye.</summary>
public sealed class BlackEyeProperty : MeshEffect
{
    public ORawImage? _image;

    /// <summary>X: how far the lids are open. Y: how far they have faded out.</summary>
    public Vector4 _propertyValue;

    public override void Created() => Apply();

    public override void Enabled() => Apply();

    public override void EachFrame() => Apply();

    public override void Modify(MeshBuilder mesh)
    {
    }

    private void Apply()
    {
        if (_image != null)
            _image.Material?.SetVector("_Param", _propertyValue);
    }
}
