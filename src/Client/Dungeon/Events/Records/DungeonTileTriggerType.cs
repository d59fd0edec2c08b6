/// <summary>What a trigger answers. Those that end in END are raised by scripts.</summary>
public enum DungeonTileTriggerType
{
    NONE = 0,

    /// <summary>Map-wide, once, when all has loaded.</summary>
    MAP_INIT = 1,

    /// <summary>On the target of every walk, at its end.</summary>
    ROLE_REACH_NEAREST_NODE = 2,

    /// <summary>On each cell that the role enters, and once more on a target that was no neighbour of the start.</summary>
    ROLE_WALK_THROUGH = 3,

    /// <summary>On a target that was a neighbour of the start, at the end of the walk.</summary>
    ROLE_REACH_NEIGHBOR = 4,

    /// <summary>Map-wide, when the role has rested for three seconds.</summary>
    ROLE_LONG_STAY = 5,

    /// <summary>On the tapped cell. Stopping execution keeps the role from walking there.</summary>
    USER_CLICK = 6,

    /// <summary>On every tile when the map starts, before the variables are restored; and on a tile that replaces another.</summary>
    TILE_CREATE = 7,

    /// <summary>Map-wide, when an event asks for it. Writing a variable does not raise it.</summary>
    RUNTIME_VALUE_CHANGE = 8,

    TILE_EVENT_END = 9,
    FIGHT_END = 10,
    HERO_RECRUIT_END = 11,
    RELIC_SELECT_END = 12,
    COMMON_MACHANISM_END = 13,

    /// <summary>Map-wide, after a movement.</summary>
    TILE_POS_CHANGE = 14,

    /// <summary>Map-wide, at each step of a walk and when the map starts.</summary>
    ROLE_POS_CHANGE = 15,

    /// <summary>On the cell that the role leaves.</summary>
    ROLE_LEAVE = 16,

    /// <summary>On a tile that a bullet is about to remove.</summary>
    TILE_REMOVE = 17,

    CUSTOM_1 = 101,
    CUSTOM_2 = 102,
    CUSTOM_3 = 103,
    CUSTOM_4 = 104,
    CUSTOM_5 = 105,
    CUSTOM_6 = 106,
    CUSTOM_7 = 107,
    CUSTOM_8 = 108,
    CUSTOM_9 = 109,
    CUSTOM_10 = 110,
}
