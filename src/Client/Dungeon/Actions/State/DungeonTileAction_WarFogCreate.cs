/// <summary>Covers the listed cells with fog, or the groups in String0 (Script "[Group]").</summary>
public sealed class DungeonTileAction_WarFogCreate : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.WarFogManager.CreateCellListWarFog(FogCells(execContext, evt));
        return true;
    }
}
