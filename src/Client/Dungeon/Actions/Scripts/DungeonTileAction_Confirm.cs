/// <summary>Calls the script function that asks for a confirmation.</summary>
public sealed class DungeonTileAction_Confirm() : DungeonTileAction_CallRtFunction("Confirm");
