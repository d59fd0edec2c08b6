/// <summary>Shows String0 as a tip; "L[key]" stands for the text of that key.</summary>
public sealed class DungeonTileAction_TextTips : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        GlobalScrollingTips.Instance.ShowTips(DungeonMapUtil.AutoConvertLanguageText(evt.String0));
        return true;
    }
}
