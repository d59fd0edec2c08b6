/// <summary>Calls the script function that starts a battle.</summary>
public sealed class DungeonTileAction_Battle() : DungeonTileAction_CallRtFunction("Battle");
