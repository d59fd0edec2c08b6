namespace Engine.Graphics;

/// <summary>Base of what draws a band through points. Without a material of its own the band has soft edges.</summary>
public abstract class BandRenderer(float endWidth) : Renderer
{
    [Authored]
    public float StartWidth { get; set => SetShape(ref field, value); } = 1;

    [Authored]
    public float EndWidth { get; set => SetShape(ref field, value); } = endWidth;

    [Authored]
    public Color Color { get; set => SetShape(ref field, value); } = Color.White;

    private protected override Material DefaultMaterial => HasMaterial ? Material.Default : Material.Band;

    protected override void FillMesh(MeshBuilder mesh) => FillBand(mesh, isSmooth: false);

    private protected override void FillDrawnMesh(MeshBuilder mesh) => FillBand(mesh, isSmooth: !HasMaterial);

    /// <inheritdoc cref="Band.Fill"/>
    private protected abstract void FillBand(MeshBuilder mesh, bool isSmooth);
}
