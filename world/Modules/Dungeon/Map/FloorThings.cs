/// <summary>Finds the things of a floor by the cells on which they were authored, wherever they have moved since.</summary>
public sealed class FloorThings(DungeonMapController map)
{
    /// <summary>The state of a thing that has been removed.</summary>
    public const int Gone = -1;

    private Dictionary<string, DungeonTile>? _bySource;

    public static int StateOf(DungeonTile? thing) => thing == null || thing.__removed ? Gone : thing.CurrentState;

    /// <param name="thing">Its tile, or a variant of that.</param>
    public static Prop PropOf(DungeonTile thing) => (thing.__parent ?? thing).GetBelow<Prop>(inactive: true)!;

    /// <param name="cell">As "x,y".</param>
    public DungeonTile? Find(string cell)
    {
        _bySource ??= map.MapAssetsHolder!.GetAllBelow<DungeonTile>(inactive: true).Where(tile => tile.SubTiles.Count > 0)
            .ToDictionary(tile => $"{tile.SourcePos}");
        return _bySource.GetValueOrDefault(cell).OrNull() is { __removed: false } thing ? thing : null;
    }
}
