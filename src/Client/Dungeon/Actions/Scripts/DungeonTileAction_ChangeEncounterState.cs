/// <summary>Calls the script function that changes the state of an encounter.</summary>
public sealed class DungeonTileAction_ChangeEncounterState() : DungeonTileAction_CallRtFunction("ChangeEncounterState");
