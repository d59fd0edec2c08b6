/// <summary>Calls the script function that gives a hero.</summary>
public sealed class DungeonTileAction_HeroAward() : DungeonTileAction_CallRtFunction("HeroAward");
