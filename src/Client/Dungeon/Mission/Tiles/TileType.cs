/// <summary>Whether a tile of a mission map does anything.</summary>
public enum TileType
{
    Scenery = 0,
    Machine = 1,
}
