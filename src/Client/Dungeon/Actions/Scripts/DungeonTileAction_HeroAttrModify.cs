/// <summary>Calls the script function that changes the heroes' attributes.</summary>
public sealed class DungeonTileAction_HeroAttrModify() : DungeonTileAction_CallRtFunction("HeroAttrModify");
