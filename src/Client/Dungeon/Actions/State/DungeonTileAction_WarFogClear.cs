/// <summary>Clears the fog of the listed cells, of the groups in String0 (Script "[Group]"), or everywhere ("[All]").</summary>
public sealed class DungeonTileAction_WarFogClear : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (evt.Script == "[All]")
            execContext.WarFogManager.ClearAllWarFog();
        else
            execContext.WarFogManager.ClearCellListWarFog(FogCells(execContext, evt));
        return true;
    }
}
