/// <summary>Calls the script function that shows help.</summary>
public sealed class DungeonTileAction_Help() : DungeonTileAction_CallRtFunction("Help");
