/// <summary>Calls the script function that lets the player choose a relic.</summary>
public sealed class DungeonTileAction_RelicSelect() : DungeonTileAction_CallRtFunction("RelicSelect");
