using Engine.Scene;

/// <summary>
/// Puts the prepared tile String0 in the place of the source tile, for the listed cells and the one that Script selects: "[Self]",
/// "Single", or "Parse" for the "x,y" in String1. Without such a cell it ends its list.
/// </summary>
public sealed class DungeonTileAction_TileConvert : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (string.IsNullOrEmpty(evt.String0))
            return true;
        if (execContext.MapAssets?.TileTemplateDic?._dictionary?[evt.String0] is not SceneObject prepared)
            return true;

        CellPos? selected = evt.Script switch
        {
            Self => sourceTile.Pos,
            "Single" => evt.TargetPos0,
            "Parse" => CellPos.Parse(evt.String1),
            _ => (CellPos?)null,
        };
        DungeonTile? newTile = prepared.Get<DungeonTile>();
        if (selected is { } first)
            execContext.MapManager.ReplaceTile(first, sourceTile, newTile);
        foreach (CellPos cell in evt.TargetPosList)
            execContext.MapManager.ReplaceTile(cell, sourceTile, newTile);
        return selected is not null;
    }
}
