/// <summary>Calls the script function that writes a line of the log.</summary>
public sealed class DungeonTileAction_RecordSysLog() : DungeonTileAction_CallRtFunction("RecordSysLog");
