/// <summary>Calls the script function that changes the player's attributes.</summary>
public sealed class DungeonTileAction_UserAttrModify() : DungeonTileAction_CallRtFunction("UserAttrModify");
