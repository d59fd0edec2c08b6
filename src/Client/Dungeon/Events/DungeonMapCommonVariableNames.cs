/// <summary>The system variables of a map. They live in memory only and are never saved.</summary>
public static class DungeonMapCommonVariableNames
{
    public const string SYSTEM_PREFIX = "[SYS].";

    // Written by the role.
    public const string ROLE_MARCHING = "[SYS].MARCHING";
    public const string ROLE_POS_CHANGED = "[SYS].ROLE_POS_CHANGED";

    // Written by a tap.
    public const string TARGET_TILE_COORD_X = "[SYS].TX";
    public const string TARGET_TILE_COORD_Y = "[SYS].TY";
    public const string TARGET_TILE_CAN_ARRIVE = "[SYS].CAN_ARRIVE";
    public const string TARGET_TILE_IS_NEIGHBOR = "[SYS].IS_NEIGHBOR";

    // Written by scripts.
    public const string CURRENT_MACHANISM_ID = "[SYS].MACHANISM_ID";
    public const string CURRENT_BATTLE_RESULT = "[SYS].BATTLE_RESULT";
    public const string CURRENT_OPTION_SELECT_RESULT = "[SYS].OPTION_SELECT_RESULT";
    public const string CURRENT_SCENARIO = "[SYS].SCENARIO";
    public const string CURRENT_COMMON_MACHANISM_RESULT = "[SYS].COMMON_MACHANISM_RESULT";

    /// <summary>The trigger type of the running pass; 0 outside one.</summary>
    public const string CURRENT_TRIGGER_TYPE = "[SYS].CURRENT_TRIGGER_TYPE";

    internal static bool IsSystem(string name) => name.StartsWith(SYSTEM_PREFIX, StringComparison.Ordinal);
}
