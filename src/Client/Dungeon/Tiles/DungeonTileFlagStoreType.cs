/// <summary>The special places of a map.</summary>
public enum DungeonTileFlagStoreType
{
    /// <summary>Where the role starts.</summary>
    ROLE_INIT = 0,
}
