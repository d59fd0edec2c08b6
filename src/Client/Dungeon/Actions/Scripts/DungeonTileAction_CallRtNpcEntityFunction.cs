/// <summary>Calls the function that Script names for the source tile's NPC, if it has one.</summary>
public sealed class DungeonTileAction_CallRtNpcEntityFunction : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt) =>
        sourceTile.NpcEntity == null
        || execContext.RtFunctionManager.CallNpcEntityRtFunction(evt.Script, execContext, sourceTile, sourceTile.NpcEntity);
}
