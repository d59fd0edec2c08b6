namespace Velquin.Server;

/// <summary>
/// The <c>EventId</c> of a spot in the dungeon, which says what its parameters name. Its <c>NavData</c> is the key of its cell.
/// </summary>
public enum SpotKind
{
    /// <summary>A reward.</summary>
    Chest = 1,

    /// <summary>Three rewards to choose from.</summary>
    Shrine,

    Spring,

    /// <summary>A band of monsters.</summary>
    Monster,

    Portal,
}
