/// <summary>Makes the listed cells the fog group String0, for this visit.</summary>
public sealed class DungeonTileAction_WarFogGroup : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        execContext.WarFogManager.DefineWarFogGroup(evt.String0, evt.TargetPosList);
        return true;
    }
}
