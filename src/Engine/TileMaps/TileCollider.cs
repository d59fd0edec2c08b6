namespace Engine.TileMaps;

/// <summary>What of a tile is in the way.</summary>
public enum TileCollider
{
    None,
    Sprite,
    Cell,
}
