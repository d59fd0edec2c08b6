/// <summary>Calls the script function that works a mechanism.</summary>
public sealed class DungeonTileAction_CommonMechanismTrigger() : DungeonTileAction_CallRtFunction("CommonMechanismTrigger");
