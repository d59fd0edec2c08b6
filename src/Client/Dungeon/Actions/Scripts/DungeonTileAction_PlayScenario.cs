/// <summary>Calls the script function that plays a piece of the story.</summary>
public sealed class DungeonTileAction_PlayScenario() : DungeonTileAction_CallRtFunction("PlayScenario");
