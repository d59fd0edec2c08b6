/// <summary>Switches of the dungeon that are fixed when the client is built.</summary>
public static class DungeonConfig
{
    public const bool EVENT_TRIGGER_LOG_ON = false;
}
