namespace Engine.Graphics;

/// <summary>Draws a sprite in the world, with its pivot at the object's place.</summary>
public sealed class SpriteDrawer : Renderer
{
    [Authored]
    public Sprite? Sprite { get; set => SetShape(ref field, value); }

    [Authored]
    public Color Color { get; set => SetShape(ref field, value); } = Color.White;

    protected override Texture? MainTexture => Sprite?.Texture;

    protected override Texture? AlphaTexture => Sprite?.AlphaTexture;

    protected override void FillMesh(MeshBuilder mesh)
    {
        if (Sprite is { IsDestroyed: false } sprite)
            mesh.AddQuad(sprite.EdgesAroundPivot, Color, sprite.OuterUv);
    }
}
