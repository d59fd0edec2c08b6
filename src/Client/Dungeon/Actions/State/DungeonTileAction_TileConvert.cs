using Engine.Scene;

/// <summary>
/// Puts the prepared tile String0 in the place of others: of the one that Script selects ("[Self]", "Single", or "Parse" for the "x,y" in
/// String1) and of those on the listed cells, which may be empty. If Script selects none, it ends its list. The prepared tile itself is
/// used, so it moves on from cell to cell.
/// </summary>
public sealed class DungeonTileAction_TileConvert : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (string.IsNullOrEmpty(evt.String0))
            return true;
        if (execContext.MapAssets?.TileTemplateDic?._dictionary?[evt.String0] is not SceneObject prepared || prepared == null)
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
            execContext.MapManager.ReplaceTile(first, evt.Script == Self ? sourceTile : TileOn(first), newTile);
        foreach (CellPos cell in evt.TargetPosList)
            execContext.MapManager.ReplaceTile(cell, TileOn(cell), newTile);
        return selected is not null;

        // The source may be a variant, which is then replaced alone.
        DungeonTile? TileOn(CellPos cell)
        {
            DungeonTile? tile = execContext.EventManager.GetTileByPos(cell);
            return ReferenceEquals(tile, sourceTile.Main) ? sourceTile : tile;
        }
    }
}
