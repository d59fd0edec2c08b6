/// <summary>Raises the custom trigger number Long0 where String0 says: "[Self]", "[Single]", "[List]", or else on the whole map.</summary>
public sealed class DungeonTileAction_CustomEventTrigger : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (evt.Long0 == 0)
            return true;

        var trigger = DungeonTileTriggerType.CUSTOM_1 + (int)(evt.Long0 - 1);
        List<CellPos>? cells = evt.String0 switch
        {
            Self => [sourceTile.Pos],
            Single => [evt.TargetPos0],
            "[List]" => evt.TargetPosList,
            _ => null,
        };
        if (cells is null)
            execContext.EventManager.TriggerEvent(trigger);
        else
            cells.ForEach(cell => execContext.EventManager.TriggerCellEvent(cell, trigger));
        return true;
    }
}
