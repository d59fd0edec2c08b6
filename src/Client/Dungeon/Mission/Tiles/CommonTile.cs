/*
 * Gives a ground cell its look and collider by copying the asset's fields into the tile info; the
 * mission tile type is not passed on.
 */
using Engine;
using Engine.Graphics;
using Engine.TileMaps;

/// <summary>A ground cell of a mission map.</summary>
public class CommonTile : TileAsset
{
    public Sprite? m_Sprite;
    public Color m_Color = Color.White;
    public TileCollider m_ColliderType;
    public CommonMissionTileType m_CommonMissionTileType;

    public override void Describe(Cell cell, ref TileInfo info)
    {
        info.Sprite = m_Sprite;
        info.Color = m_Color;
        info.Collider = m_ColliderType;
    }
}
