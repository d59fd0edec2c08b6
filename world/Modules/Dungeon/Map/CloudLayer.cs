using Engine.Graphics;

/// <summary>The clouds over a floor. They lie between the rows of the ground, and those that border on known cells are lit.</summary>
internal sealed class CloudLayer
{
    /// <summary>How a cloud swells as it lifts, and how far it slides from the walker in the map's units.</summary>
    private const float Swell = 1.2f, Slide = 0.2f;

    private readonly Dictionary<CellPos, Image> _clouds = [];

    /// <summary>Where each row of the ground begins.</summary>
    private readonly Dictionary<int, Transform> _rows = [];
    private readonly Transform _ground, _walker;
    private readonly DungeonMapWarFogManager _fog;
    private readonly GTileMap _grid;
    private readonly Sprite? _lit;
    private readonly List<CellPos> _paths;
    private bool _isStale = true;

    public CloudLayer(DungeonMapController map, FloorClouds look, Transform walker)
    {
        DungeonMapAssetsHolder parts = map.MapAssetsHolder!;
        _fog = parts.warFogManager!;
        _grid = map.EventExecContext.NavMapDefault;
        _lit = look.lit;
        _walker = walker;
        _paths = _grid.GetNavMapTiles();
        _fog.CheckInvisibleObjsOnMasking += OnFogChanged;

        // A cloud covers the ground of its own row, and is covered by the next.
        _ground = parts.TerrainLayer!.Transform;
        var pieces = Enumerable.Range(0, _ground.ChildCount).Select(_ground.Child)
            .Select(piece => (Piece: piece, Cell: (CellPos)parts.TerrainLayer.WorldToCell(piece.Position)));
        foreach (var (piece, cell) in pieces.OrderByDescending(placed => placed.Cell.y).ToArray())
        {
            piece.MoveLast();
            _rows.TryAdd(cell.y, piece);

            // One over a known cell is lifting, and may come back elsewhere.
            if (piece.Name.StartsWith(FloorClouds.CloudName, StringComparison.Ordinal) && !_fog.GetWarFogCellState(cell))
                _clouds[cell] = piece.Get<Image>()!;
        }
    }

    /// <summary>Of the cells that can be walked on: far water may never come into sight.</summary>
    public float ClearedShare { get; private set; }

    /// <summary>False when the fog is as it was.</summary>
    public bool Refresh()
    {
        if (!_isStale)
            return false;

        _isStale = false;
        ClearedShare = (float)_paths.Count(_fog.GetWarFogCellState) / _paths.Count;
        HashSet<CellPos> known = [.. _grid.GetVisibleTiles(_fog.GetWarFogClearedCells(), areaRadius: 1)];
        foreach (var (cell, cloud) in _clouds)
            cloud.OverrideSprite = known.Contains(cell) ? _lit : null;
        return true;
    }

    private void OnFogChanged(CellPos cell, bool isCleared)
    {
        _isStale = true;
        if (!isCleared)
            Lower(cell);
        else if (_clouds.Remove(cell, out Image? lifting))
            Lift(lifting.Transform);
    }

    /// <summary>The map has just laid a new cloud on the cell, over the whole ground.</summary>
    private void Lower(CellPos cell)
    {
        Transform cloud = _ground.Child(_ground.ChildCount - 1);
        _clouds[cell] = cloud.Get<Image>()!;
        if (_rows.TryGetValue(cell.y - 1, out Transform? nextRow))
            cloud.SiblingIndex = nextRow.SiblingIndex;
    }

    private void Lift(Transform cloud)
    {
        cloud.TweenScale(Swell, FloorClouds.LiftSeconds);
        cloud.TweenLocalPosition(cloud.LocalPosition + (cloud.Position - _walker.Position).Unit() * Slide, FloorClouds.LiftSeconds);
    }
}
