/// <summary>Calls the script function that offers a hero to recruit.</summary>
public sealed class DungeonTileAction_HeroRecruit() : DungeonTileAction_CallRtFunction("HeroRecruit");
