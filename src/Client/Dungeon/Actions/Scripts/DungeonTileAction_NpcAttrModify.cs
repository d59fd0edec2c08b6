/// <summary>Calls the script function that changes an NPC's attributes.</summary>
public sealed class DungeonTileAction_NpcAttrModify() : DungeonTileAction_CallRtFunction("NpcAttrModify");
