/// <summary>The kinds of ground of a mission map.</summary>
public enum CommonMissionTileType
{
    None = 0,
    Barrier = 1,
    GrassLand = 2,
}
