/// <summary>Calls the script function that offers a choice.</summary>
public sealed class DungeonTileAction_OptionSelect() : DungeonTileAction_CallRtFunction("OptionSelect");
