/// <summary>Hands the event to the script function that its Script names; derived actions call one of a fixed name.</summary>
public class DungeonTileAction_CallRtFunction : DungeonTileActionBase
{
    private readonly string? _scriptName;

    public DungeonTileAction_CallRtFunction()
    {
    }

    [EditorOnlyMethod]
    protected DungeonTileAction_CallRtFunction(string scriptName) : this() => _scriptName = scriptName;

    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        string name = _scriptName ?? evt.Script;
        return string.IsNullOrEmpty(name) || execContext.RtFunctionManager.CallRtFunction(name, execContext, sourceTile, evt);
    }
}
