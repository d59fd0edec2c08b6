/// <summary>Calls the script function that gives items.</summary>
public sealed class DungeonTileAction_ItemAward() : DungeonTileAction_CallRtFunction("ItemAward");
