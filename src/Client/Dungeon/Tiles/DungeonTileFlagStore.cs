using Engine.Scene;

/// <summary>Marks the tile on its object as a special place of the map.</summary>
public sealed class DungeonTileFlagStore : Component
{
    public DungeonTileFlagStoreType Type;
}
