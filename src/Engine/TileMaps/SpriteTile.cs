using Engine.Graphics;

namespace Engine.TileMaps;

/// <summary>A tile that looks the same in every cell.</summary>
public class SpriteTile : TileAsset
{
    public Sprite? Sprite;
    public Color Color = Color.White;

    public override void Describe(Cell cell, ref TileInfo info)
    {
        info.Sprite = Sprite;
        info.Color = Color;
    }
}
