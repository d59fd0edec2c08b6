/// <summary>The dungeon and the windows that open over it. The lobby loads it when it is first entered.</summary>
public sealed class DungeonModule
{
    public const string WindowId = "Dungeon/Screen/UIDungeon";
    public const string WayBackId = "Dungeon/Screen/UIWayBack";
    public const string StoryId = "Dungeon/Story/UIStory";
    public const string ShrineId = "Dungeon/Story/UIShrine";
    public const string Music = "BG_Dungeon_Loop01.ogg";

    public void __Init()
    {
    }
}
