/// <summary>Starts a tour over the listed cells: Float0 seconds to each, Float1 on each, and back to the role if Long0 is 1.</summary>
public sealed class DungeonTileAction_CameraAnimation : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (evt.Script is null or "" or "[PosListTurns]")
            execContext.MapCamera.PlayCameraAnimation_PosListTurns(evt.TargetPosList, evt.Long0 == 1, evt.Float0, evt.Float1, null);
        return true;
    }
}
