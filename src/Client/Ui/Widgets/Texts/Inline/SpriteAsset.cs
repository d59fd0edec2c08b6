using Engine.Assets;
using Engine.Graphics;

/// <summary>A sheet of pictures that stand inside texts.</summary>
public sealed class SpriteAsset : DataAsset
{
    public int Id;
    public bool IsStatic;
    public Texture? TexSource;
    public int Row;
    public int Column;
    public float Speed = 10;
    public List<SpriteInforGroup>? ListSpriteGroup;
}
