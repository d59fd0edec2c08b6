/// <summary>Calls the script function that shows what a tile holds.</summary>
public sealed class DungeonTileAction_TilePreview() : DungeonTileAction_CallRtFunction("TilePreview");
